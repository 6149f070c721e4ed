// What the device offers besides the engine: the developer's own plug-in, whose classes and methods
// are called by name, and the system's applications.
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
    static inline DeviceService* Instance = nullptr;  // set at startup

    virtual ~DeviceService() = default;

    // Both throw a DeviceError when the plug-in has no such class or method.
    virtual Value Query(const std::string& className, const std::string& method,
                        const Values& arguments) = 0;
    // Returns at once. Results are reported later by calling operations of the receiver.
    virtual void Start(const std::string& className, const std::string& method,
                       const Values& arguments, Ref<SceneObject> receiver = {}) = 0;

    virtual void OpenLink(const std::string& link) = 0;  // a web page, or an e-mail to write
    virtual DeviceDescription Describe() const = 0;
};
