#pragma once

#include <vector>

#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::platform {

// Numbers that pass between the game and a native method.
template <class T>
struct NativeArray : NativeObject {
    std::vector<T> Items;
    explicit NativeArray(std::vector<T> items) : Items(std::move(items)) {}
};

}  // namespace vellicor::platform
