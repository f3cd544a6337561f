/*
 * Declares the one call that registers the league's buttons and callbacks.
 */
#pragma once

void PlugLeague();
