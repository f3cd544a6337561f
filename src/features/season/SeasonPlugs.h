/*
 * Declares the call that connects the season to its neighbours.
 */
#pragma once

void PlugSeason();
