// The finished chapter that the player has picked on the map to replay. Stored on this device until
// a new chapter opens or the newest one is picked.
#pragma once

class ReplayChoice {
public:
    static int Read(int newestChapter);  // returns newestChapter if no valid choice is stored
    static void Keep(int chapter);
    static void Forget();
};
