#pragma once

// Who has unlocked several features is led through one of them a day. The others wait for a tap, or for another day.
//
//   if (ShouldShowTutorial() && IsTourOfTheDay("maze")) New<OpenMazeCommand>()->Execute();
bool IsTourOfTheDay(const char* feature);
