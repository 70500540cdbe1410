#pragma once

#include <string>

#include "engine/Node.h"

namespace vellicor::engine {
class SpriteRenderer;
}

namespace vellicor::game {

class IPieceInfo;

// A piece's place on the board. It is hidden while its piece is loose.
class IOriginalPieceInfoProvider {
public:
    virtual ~IOriginalPieceInfoProvider() = default;
    virtual std::string Name() = 0;
    virtual IPieceInfo* GetPieceInfo() = 0;
    virtual Vec3 Position() = 0;  // in the world
    virtual Vec3 LocalScale() = 0;
    virtual Vec3 LossyScale() = 0;  // in the world, as if the board weren't zoomed
    virtual SpriteRenderer* GetSpriteRenderer() = 0;
    virtual Node* GetNode() = 0;  // null for an extra piece, which has no place in this level
    virtual int GetOrder() = 0;  // of drawing
    virtual void ForceShow() = 0;
    virtual void ForceHide() = 0;
    virtual void Appear(float duration) = 0;
    // The same picture once more, at the same place.
    virtual SpriteRenderer* DuplicateRenderer() = 0;
    virtual void DestroyComponent() = 0;  // the object stays, as a mere picture
    virtual void Destroy() = 0;

    template <class T>
    T* Add() {
        return GetNode() ? GetNode()->Add<T>() : nullptr;
    }
    template <class T>
    T* Get() {
        return GetNode() ? GetNode()->Get<T>() : nullptr;
    }
};

}  // namespace vellicor::game
