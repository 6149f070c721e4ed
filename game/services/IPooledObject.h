// A component that makes itself ready for another use each time a pool hands its object out. That
// may be before its first frame.
#pragma once

class IPooledObject {
public:
    virtual ~IPooledObject() = default;
    virtual void Initialize() = 0;
};
