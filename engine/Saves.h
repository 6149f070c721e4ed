// Documents that a player must never lose. Each carries a checksum, and the version before it stays
// beside it as NAME.previous.
#pragma once

#include <functional>
#include <string>

class Json;

// Hands the stored document to `read`, which throws a JsonError for what it cannot use and a
// FileError for what must not be touched, such as a newer game's. In place of a damaged one it gets
// the version before. False when nothing was ever stored; a FileError when there is something and
// none of it can be read: then nobody may begin anew. A document without a checksum is taken as it
// is.
bool LoadSave(const std::string& path, const std::function<void(const Json&)>& read);
// False, with the old one still in place, when it does not reach the disk. Throws a JsonError for a
// document that could not be read again.
bool WriteSave(const std::string& path, const Json& document);

// At the frame's end: all that changes it within one frame is stored in one step. A disk that takes
// nothing is asked again and again.
void SaveLater(const std::string& path, Json document);
void WriteLateSaves();
