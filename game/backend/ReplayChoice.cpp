#include "game/backend/ReplayChoice.h"

#include <charconv>

#include "game/backend/FileEncryptor.h"

static const std::string Name = "ORDER_NUMBER_TO_PLAY";

int ReplayChoice::Read(int newestChapter) {
    std::string picked = FileEncryptor::GetString(Name);
    int chapter = 0;
    const char* end = picked.data() + picked.size();
    auto read = std::from_chars(picked.data(), end, chapter);
    bool isNumber = read.ec == std::errc() && read.ptr == end;
    return isNumber && chapter > 0 && chapter < newestChapter ? chapter : newestChapter;
}

void ReplayChoice::Keep(int chapter) {
    FileEncryptor::SetString(Name, std::to_string(chapter));
    FileEncryptor::Save(Name, true);
}

// Deleting the file leaves the entry in memory, where a restarted session would still find it.
void ReplayChoice::Forget() {
    if (FileEncryptor::GetString(Name).empty()) return;
    FileEncryptor::SetString(Name, "");
    FileEncryptor::DeleteFile(Name, true);
}
