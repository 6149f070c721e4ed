#include "engine/StartOver.h"
#include "game/backend/FileEncryptor.h"

#include "tests/game/backend/TestSession.h"

static void SetKeys() {
    FileEncryptor::PasswordHash = "open sesame";
    FileEncryptor::SaltKey = "grain of salt";
    FileEncryptor::ViKey = "sixteen letters!";
}

// The expected text was made with other implementations of the key derivation and the cipher.
TEST_CASE("Stored files can be read by anyone who has the keys") {
    TestSession session;
    SetKeys();
    FileEncryptor::SetString("Note", "Vextarion at dusk, 31 degrees");
    FileEncryptor::Save("Note", true);
    CHECK(ReadFile(session.folder + "/torvaneData/enc/Note.dat") ==
          "M4ylmSv9Rh+PCBNYGrE30zGcSWj3cB4uckYUgVdvB1PHt6rAw9pghRXyDbbzzpv7");
}

TEST_CASE("Stored entries survive a restart, and nothing is written with wrong keys") {
    TestSession session;
    SetKeys();
    FileEncryptor::SetString("Text", "Kłótnia \"quoted\"");
    FileEncryptor::SetInt("Count", 7);
    FileEncryptor::SetFloat("Share", 2);
    for (const char* name : {"Text", "Count", "Share"}) FileEncryptor::Save(name, true);
    FileEncryptor::ViKey = "short";
    FileEncryptor::SetString("Late", "x");
    FileEncryptor::Save("Late", true);
    CHECK_FALSE(FileEncryptor::FileExists("Late", true));

    StartOver();
    FileEncryptor::ReadEncFile();  // without keys, nothing is read and nothing is lost
    CHECK(FileEncryptor::FileExists("Text", true));
    SetKeys();
    FileEncryptor::ReadEncFile();
    CHECK(FileEncryptor::GetString("Text") == "Kłótnia \"quoted\"");
    CHECK(FileEncryptor::GetInt("Count") == 7);
    CHECK(FileEncryptor::GetFloat("Share") == 2);
    FileEncryptor::SetString("Count", "eight");
    CHECK(FileEncryptor::GetInt("Count") == 7);

    FileEncryptor::DeleteFile("Text", true);
    CHECK(FileEncryptor::GetString("Text") != "");
    StartOver();
    SetKeys();
    FileEncryptor::ReadEncFile();
    CHECK(FileEncryptor::GetString("Text") == "");
}
