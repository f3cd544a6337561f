/*
 * Declares the function that connects the VIP charts to their button action.
 */
#pragma once

void PlugVip();
