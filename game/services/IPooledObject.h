// A component that resets itself each time a pool hands out its object. That may happen before its
// first frame.
#pragma once

class IPooledObject {
public:
    virtual ~IPooledObject() = default;
    virtual void Initialize() = 0;
};
