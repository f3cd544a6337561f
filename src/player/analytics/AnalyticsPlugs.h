/*
 * Declares the one call that fills the startup's analytics slots.
 */
#pragma once

void PlugAnalytics();
