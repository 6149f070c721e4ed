// Documents that a player must never lose. Each carries a checksum, and its previous version is
// kept beside it as NAME.previous.
#pragma once

#include <functional>
#include <string>

class Json;

// Passes the stored document to `read`, which throws a JsonError for anything it can't use, and a
// FileError for what must not be touched, such as a save from a newer version of the game. If the
// document is damaged, `read` gets the previous version instead. Returns false if nothing was ever
// stored. Throws a FileError if something was stored but none of it can be read: the game must not
// start over then. A document without a checksum is accepted as it is.
bool LoadSave(const std::string& path, const std::function<void(const Json&)>& read);
// Returns false, with the old document still in place, if it can't be written to the disk. Throws a
// JsonError for a document that couldn't be read back.
bool WriteSave(const std::string& path, const Json& document);

// Saves at the end of the frame, so that all changes made within one frame are stored in one step.
// A failed write is repeated until it succeeds.
void SaveLater(const std::string& path, Json document);
void WritePendingSaves();
