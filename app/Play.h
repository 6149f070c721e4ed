// Runs the game in real time with a window, or as fast as possible without one.
#pragma once

struct Options;

void Play(const Options& options);
