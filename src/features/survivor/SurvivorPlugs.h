/*
 * Declares the argument-free calls that hook up the survivor tournament.
 */
#pragma once

void PlugSurvivor();
void StartSurvivor();
