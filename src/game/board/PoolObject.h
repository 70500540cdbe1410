#pragma once

#include "engine/Component.h"

namespace vellicor::game {

// Marks an object that is used again and again. Content may carry it; the game reads nothing of it.
class PoolObject : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PoolObject, Component>();
        fields("poolName", &PoolObject::PoolName);
        fields("isPooled", &PoolObject::IsPooled);
    }

    std::string PoolName;
    bool IsPooled = false;
    bool Spawned = false;
    void SpawnedFromPool(bool spawned) { Spawned = spawned; }
};

}  // namespace vellicor::game
