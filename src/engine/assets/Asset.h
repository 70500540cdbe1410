#pragma once

#include <string>

#include "engine/Describe.h"
#include "engine/Object.h"

namespace vellicor::engine {

// The base class of everything that is loaded by name: textures, sprites, materials, fonts, clips, templates and
// settings. Assets are shared, and each user holds a shared_ptr. If a bundle is unloaded together with its assets, they
// stay in memory for their holders but are empty: IsDestroyed returns true and every Ref to them is null.
//
// Every class of assets lists its fields, if only to name itself and its base; its loader is told to Assets::AddLoader.
// A class whose described fields are all there is to it, a settings asset, needs no loader: ComponentRegistry::Add.
class Asset : public Object {
public:
    static void Describe(auto& fields) { fields.template Class<Asset>(); }

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    // Frees what the asset holds, even if others still point to it.
    void Destroy() {
        if (IsDestroyed()) return;
        EndLife();
        OnDestroyed();
    }

protected:
    virtual void OnDestroyed() {}

private:
    std::string _name;
};

}  // namespace vellicor::engine
