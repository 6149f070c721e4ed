// The steps by which files reach the disk. What is not flushed may come late or never when the
// power goes; a test puts a disk in place that loses it.
#pragma once

#include <string>
#include <string_view>

class Disk {
public:
    static Disk* Instance;
    static constexpr int FramesBetweenTries = 60;  // to write what it did not take
    virtual ~Disk() = default;

    // Each is false where it fails; errno tells why.
    virtual bool MakeFolder(const std::string& path);
    virtual bool Write(const std::string& path, std::string_view text);  // the whole file
    virtual bool Flush(const std::string& path);  // a file's content, or a folder's names
    virtual bool Rename(const std::string& from, const std::string& to);  // replaces what is there
    virtual bool Link(const std::string& from, const std::string& to);    // a second name
    virtual bool Remove(const std::string& path);
};
