// Runs the game with a window, in real time, or without one as fast as it can.
#pragma once

struct Options;

void Play(const Options& options);
