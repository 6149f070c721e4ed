// What the device has beside the engine: the maker's own plug-in, whose classes and methods are
// called by their names, and the system's applications.
#pragma once

#include <stdexcept>
#include <string>

#include "engine/Value.h"

class SceneObject;

struct DeviceError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct DeviceDescription {
    std::string model, type, name, system;
};

class DeviceService {
public:
    static inline DeviceService* Instance = nullptr;  // the program's start sets it

    virtual ~DeviceService() = default;

    // Both throw a DeviceError when the plug-in has no such class or method.
    virtual Value Query(const std::string& className, const std::string& method,
                        const Values& arguments) = 0;
    // Returns at once. What comes of it is told later, by calling operations of the receiver.
    virtual void Start(const std::string& className, const std::string& method,
                       const Values& arguments, Ref<SceneObject> receiver = {}) = 0;

    virtual void OpenLink(const std::string& link) = 0;  // a page, or a mail to be written
    virtual DeviceDescription Describe() const = 0;
};
