#pragma once

#include "engine/Event.h"
#include "engine/drawing/DrawingPart.h"

namespace vellicor::engine {

// A component that a group above it may switch off.
class ICanvasGroupListener {
public:
    virtual ~ICanvasGroupListener() = default;
    virtual void OnCanvasGroupChanged() = 0;  // whether controls react
};

// Controls the opacity of a whole branch of the interface, and whether it takes touches. It does not fade sprites.
class CanvasGroup : public DrawingPart {
public:
    static void Describe(auto& fields) {
        fields.template Class<CanvasGroup, DrawingPart>();
        fields("alpha", &CanvasGroup::_alpha);
        fields("interactable", &CanvasGroup::_interactable);
        fields("blocksInput", &CanvasGroup::_blocksInput);
        fields("ignoreParents", &CanvasGroup::_ignoreParents);
    }

    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool Interactable() const { return _interactable; }  // its controls react
    void SetInteractable(bool interactable);
    bool BlocksInput() const { return _blocksInput; }  // its graphics are hit by touches
    void SetBlocksInput(bool blocks) { _blocksInput = blocks; }
    bool IgnoresParents() const { return _ignoreParents; }
    void SetIgnoreParents(bool ignore);

    // These combine all groups above the node, including the one on the node itself.
    static float AlphaOf(const Node* node);
    static bool IsInteractable(const Node* node);
    static bool IsHitByTouches(const Node* node);

    void OpenBranch(DrawingBranch& branch, DrawingList& list) override;

private:
    void TellListeners() const;

    float _alpha = 1;
    bool _interactable = true;
    bool _blocksInput = true;
    bool _ignoreParents = false;
};

}  // namespace vellicor::engine
