/*
 * Declares the call that hooks up the settings features.
 */
#pragma once

void PlugSettings();
