// The one function that moves the game on. The window, tests and benchmarks all call it.
#pragma once

void AdvanceFrame();
void AdvanceFrames(int count);
void QuitGame();  // the program ends after this frame
bool IsQuitting();
