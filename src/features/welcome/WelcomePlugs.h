/*
 * Declares the call that hooks the welcome missions into the side bar.
 */
#pragma once

void PlugWelcome();
