// The game loop: the window, tests and benchmarks all run the game through AdvanceFrame.
#pragma once

void AdvanceFrame();
void AdvanceFrames(int count);
void QuitGame();  // the program ends after this frame
bool IsQuitting();
