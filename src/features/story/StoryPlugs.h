/*
 * Declares the call that hooks the story into machines and buttons.
 */
#pragma once

void PlugStory();
