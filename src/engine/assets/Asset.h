#pragma once

#include <string>

#include "engine/Describe.h"
#include "engine/Object.h"

namespace vellicor::engine {

// Base of everything that is loaded by name: textures, sprites, materials, fonts, clips, templates, settings. Assets
// are shared; whoever shows one holds it by shared_ptr. One that is destroyed, because its bundle was unloaded with all
// it gave out, stays in memory for its holders, empty: it tests as destroyed, and references to it as none.
//
// Every class of assets lists its fields, if only to name itself and its base; its loader is told to Assets::AddLoader.
// A class whose described fields are all there is to it, a settings asset, needs no loader: ComponentRegistry::Add.
class Asset : public Object {
public:
    static void Describe(auto& fields) { fields.template Class<Asset>(); }

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }

    // Gives back what the asset holds, whoever may still have it.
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
