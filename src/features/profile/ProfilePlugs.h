/*
 * Declares the call that connects the profile's hook to the configuration.
 */
#pragma once

void PlugProfile();
