#pragma once

#include <unordered_map>

#include "engine/Application.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Template.h"

namespace vellicor::engine {

// Templates are copied into those that contain them, so a forged bundle of a few kilobytes could ask for any amount of
// memory. While a template is read, this counts its text and that of all templates in it, each time anew.
class TemplateTextCount {
public:
    TemplateTextCount() {
        if (_known.Depth++ == 0) _known.Text = 0;
    }
    ~TemplateTextCount() { --_known.Depth; }
    TemplateTextCount(const TemplateTextCount&) = delete;
    TemplateTextCount& operator=(const TemplateTextCount&) = delete;

    // Throws once it is too much, and then for whatever else the outermost template contains.
    void Add(size_t textSize) {
        constexpr size_t Most = 2 << 20;
        _size += textSize;
        _known.Text += textSize;
        if (_known.Text > Most) throw AssetError("it is too large with the templates in it");
    }
    void Add(const Template& contained) { Add(_known.Sizes[&contained]); }
    void Keep(const Template& read) { _known.Sizes[&read] = _size; }

private:
    struct Known {
        int Depth = 0;
        size_t Text = 0;  // of the outermost template and all that were read and copied for it
        std::unordered_map<const Template*, size_t>
            Sizes;  // a template that is loaded takes the place of one that went
    };

    Known& _known = App().Shared<Known>();
    size_t _size = 0;  // of this template, with those in it
};

}  // namespace vellicor::engine
