// The finished chapter that the player has picked on the map to play again. This device remembers
// it until a new chapter opens or the newest one is picked.
#pragma once

class ReplayChoice {
public:
    static int Read(int newestChapter);  // that one when nothing sensible is remembered
    static void Keep(int chapter);
    static void Forget();
};
