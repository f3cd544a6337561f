/*
 * Declares the one call that registers the chase's buttons, without pulling in their classes.
 */
#pragma once

void PlugChase();
