/*
 * Keeps the size of fitted content between a lower and an upper limit, set separately for width
 * and height.
 */
#pragma once

#include "engine/ui/Fitters.h"

namespace vellicor::economy {

// A content fitter with limits. A limit of 0 or less is unset.
class RestrictedContentSizeFitter : public ContentFitter {
public:
    static void Describe(auto& fields) {
        using Self = RestrictedContentSizeFitter;
        fields.template Class<Self, ContentFitter>();
        fields("minWidth", &Self::_minWidth);
        fields("maxWidth", &Self::_maxWidth);
        fields("minHeight", &Self::_minHeight);
        fields("maxHeight", &Self::_maxHeight);
    }

protected:
    float Restrict(float size, Axis axis) const override {
        const float min = axis == Axis::Horizontal ? _minWidth : _minHeight;
        const float max = axis == Axis::Horizontal ? _maxWidth : _maxHeight;
        // With limits of 100 and 300, a size of 50 gives 100, 200 stays and 400 gives 300. With
        // the maximum at -1, 400 stays too.
        if (size < min) return min;
        return max > 0 ? std::min(size, max) : size;
    }

private:
    float _minWidth = -1, _maxWidth = -1, _minHeight = -1, _maxHeight = -1;
};

}  // namespace vellicor::economy
