/*
 * Declares the one call that registers the wheels' handlers.
 */
#pragma once

void PlugWheels();
