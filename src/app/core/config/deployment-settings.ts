import settings from '../../../../deployments/local.json';

/**
 * What a deployment sets itself. The build puts the deployment's own file in the place of the local one.
 * Texts hold the web, mail and postal addresses and phone numbers that stand in the text table.
 */
export const deploymentSettings = settings;
