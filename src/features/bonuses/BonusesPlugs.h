/*
 * Lets a caller connect the bonuses without including their headers.
 */
#pragma once

void PlugBonuses();
