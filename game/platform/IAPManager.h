// What is bought for real money.
#pragma once

class IAPManager {
public:
    static inline bool IsInitialized = false;  // the store answers
};
