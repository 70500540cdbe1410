#pragma once

#include "engine/drawing/Drawable.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::engine {

// Sprites that heed masks show only where this sprite's opacity reaches the cutoff (or only elsewhere). It holds for
// the whole scene, or, with a range, only for what is sorted between its two orders.
class SpriteMask : public SortedDrawable {
public:
    static void Describe(auto& fields) {
        fields.template Class<SpriteMask, SortedDrawable>();
        fields("sprite", &SpriteMask::_sprite);
        fields("alphaCutoff", &SpriteMask::_alphaCutoff);
        fields("hasRange", &SpriteMask::_hasRange);
        fields("backOrder", &SpriteMask::_backOrder);
        fields("frontOrder", &SpriteMask::_frontOrder);
    }

    const std::shared_ptr<Sprite>& GetSprite() const { return _sprite; }
    void SetSprite(std::shared_ptr<Sprite> sprite);
    float AlphaCutoff() const { return _alphaCutoff; }
    void SetRange(int backOrder, int frontOrder);
    bool Rules(int sortingOrder) const {
        return !_hasRange || (sortingOrder > _backOrder && sortingOrder <= _frontOrder);
    }

    void Join(const DrawingBranch& branch, DrawingList& list) override;

protected:
    void BuildGeometry(Mesh& mesh) override;
    Texture* MainTexture() const override;

private:
    std::shared_ptr<Sprite> _sprite;
    float _alphaCutoff = 0.2f;
    bool _hasRange = false;
    int _backOrder = 0, _frontOrder = 0;
};

}  // namespace vellicor::engine
