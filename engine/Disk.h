// The low-level steps that store files. Whatever is not flushed may be lost in a power cut, which
// tests simulate with a disk of their own.
#pragma once

#include <string>
#include <string_view>

class Disk {
public:
    static Disk* Instance;
    static constexpr int FramesBetweenTries = 60;  // before a failed write is retried
    virtual ~Disk() = default;

    // Each returns false on failure, with the reason in errno.
    virtual bool MakeFolder(const std::string& path);
    virtual bool Write(const std::string& path, std::string_view text);  // the whole file
    virtual bool Flush(const std::string& path);  // a file's content, or a folder's entries
    virtual bool Rename(const std::string& from, const std::string& to);  // overwrites `to`
    virtual bool Link(const std::string& from, const std::string& to);    // a hard link, or a copy
    virtual bool Remove(const std::string& path);
};
