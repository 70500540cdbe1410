#pragma once

#include "engine/assets/Asset.h"
#include "ui/effects/MeshEffect.h"

// Gradients that replace a graphic's mesh by rings on the ellipse within its rectangle, one ring for each stop.
namespace vellicor::ui {

class JexoRadialGradientScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoRadialGradientScriptable, Asset>();
        fields("pointsCount", &JexoRadialGradientScriptable::PointsCount);
        fields("points", &JexoRadialGradientScriptable::Points);
    }

    uint32_t PointsCount = 72;  // vertices of a ring
    GradientPoints Points;
};

class JexoThemesRadialGradientScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoThemesRadialGradientScriptable, Asset>();
        fields("pointsCount", &JexoThemesRadialGradientScriptable::PointsCount);
        fields("points", &JexoThemesRadialGradientScriptable::Points);
    }

    uint32_t PointsCount = 72;
    ThemedGradientPoints Points;
};

// The first stop is the centre, whatever its position. With fewer than two stops or three vertices to a ring the mesh
// stays as it is.
class JexoBaseRadialGradientMeshEffect : public MeshEffect {
public:
    static void Describe(auto& fields) { fields.template Class<JexoBaseRadialGradientMeshEffect, MeshEffect>(); }

    virtual const GradientPoints* GetGradientData() = 0;  // may be null
    virtual uint32_t GetPointsCount() const = 0;

    void ChangeMesh(Mesh& mesh) override;
};

class JexoRadialGradientMeshEffect : public JexoBaseRadialGradientMeshEffect {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoRadialGradientMeshEffect, JexoBaseRadialGradientMeshEffect>();
        fields("gradient", &JexoRadialGradientMeshEffect::Scriptable);
    }

    std::shared_ptr<JexoRadialGradientScriptable> Scriptable;

    const GradientPoints* GetGradientData() override { return Scriptable ? &Scriptable->Points : nullptr; }
    uint32_t GetPointsCount() const override { return Scriptable ? Scriptable->PointsCount : 0; }
};

class JexoThemedRadialGradientMeshEffect : public ThemedEffect<JexoBaseRadialGradientMeshEffect> {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoThemedRadialGradientMeshEffect, JexoBaseRadialGradientMeshEffect>();
        fields("gradient", &JexoThemedRadialGradientMeshEffect::Scriptable);
        fields("manualInitialize", &JexoThemedRadialGradientMeshEffect::ManualInitialize);
    }

    std::shared_ptr<JexoThemesRadialGradientScriptable> Scriptable;

    const GradientPoints* GetGradientData() override { return &Resolved(); }
    uint32_t GetPointsCount() const override { return Scriptable ? Scriptable->PointsCount : 0; }

protected:
    GradientPoints Resolve(const presentation::IColorSource& source) const override {
        return Scriptable ? ResolvePoints(Scriptable->Points, source) : GradientPoints();
    }
};

}  // namespace vellicor::ui
