#pragma once

#include <string_view>
#include <vector>

#include "engine/drawing/Material.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::engine {

// Pictures that texts show among their letters: <sprite name="coin"> or <sprite=0>.
class InlineSprites : public Asset {
public:
    struct Glyph {
        std::string Name;
        std::shared_ptr<Sprite> Picture;
        float Scale = 1;    // 1: as high as a line's letters
        float Rise = 0;     // above the baseline, in ems
        float Advance = 0;  // in ems; 0: its width

        static void Describe(auto& fields) {
            fields.template Class<Glyph>();
            fields("name", &Glyph::Name);
            fields("sprite", &Glyph::Picture);
            fields("scale", &Glyph::Scale);
            fields("rise", &Glyph::Rise);
            fields("advance", &Glyph::Advance);
        }
    };

    static void Describe(auto& fields) {
        fields.template Class<InlineSprites, Asset>();
        fields("glyphs", &InlineSprites::Glyphs);
        fields("sheet", &InlineSprites::Sheet);
        fields("material", &InlineSprites::SpriteMaterial);
    }

    std::vector<Glyph> Glyphs;
    std::shared_ptr<Texture> Sheet;  // what the glyphs are cut from, where they come from one picture
    std::shared_ptr<Material> SpriteMaterial;

    const Glyph* Find(std::string_view name) const;
};

}  // namespace vellicor::engine
