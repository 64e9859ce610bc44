// Puts an empty object on window under the name webtrekkConfig.
window.webtrekkConfig = {};
