/*
 * Turns a key into rows of the debug menu, and edits of those rows into texts of the record.
 * CreateValueEditor picks the kind of editor from the key's options. For an object,
 * CreateObjectEditor and CreateEditor call each other field by field, so nested objects become
 * nested blocks. A change travels the opposite way: each level puts the part into its own JSON
 * object and passes that on, until the outermost callback stores the text.
 */
#include "devtools/ab/ValueEditors.h"

#include <algorithm>

#include "app/config/ConfigValueExtensions.h"
#include "app/config/params/DeckParamsValues.h"
#include "devtools/menu/widgets/DebugWidgets.h"
#include "engine/Log.h"

namespace vellicor::devtools {

namespace {

using app::ConfigValueExtensions;
using app::ConfigValueOptions;
using ValueChanged = DebugInputField::Callback;

// How a field of an object is edited. One without a hint gets an input field.
struct FieldHint {
    const ClassInfo* Owner;
    std::string_view Field;
    ConfigValueOptions Options;  // the default value is shown while the field is unset
};

ConfigValueOptions HintOf(const ClassInfo& owner, const Field& field) {
    const auto range = [](float min, float max, float initial) {
        // The floats also decide the kind of slider: CreateRangeEditor takes whole steps from an
        // int Min, so these sliders hand on floats.
        return ConfigValueOptions{.DefaultValue = initial, .Min = min, .Max = max};
    };
    const ConfigValueOptions hidden{.HideInDebug = true};
    const ClassInfo *deck = &ClassOf<app::DeckParamsValues>(), *size = &ClassOf<app::DeckSizeValues>(),
                    *spacing = &ClassOf<app::DeckSpacingValues>();
    const FieldHint hints[] = {
        {deck, "friction", hidden},
        {deck, "bounce", hidden},
        {deck, "bounce_power", hidden},
        {deck, "touch_zone_size", hidden},
        {deck, "center_feedback", hidden},
        {deck, "endless", hidden},
        {deck, "tiles_separation", hidden},
        {size, "item_size_x", range(45, 200, 80)},
        {size, "item_size_y", range(45, 200, 80)},
        {size, "height", range(80, 400, 80)},
        {spacing, "hor", range(5, 50, 15)},
        {spacing, "vert", range(5, 50, 15)},
    };
    for (const FieldHint& hint : hints) {
        // Both the class and the name must match, so a field called "height" in another class gets
        // no slider from this table. A field without a match has empty options, which neither hide
        // it nor give it a range.
        if (hint.Owner == &owner && hint.Field == field.name) return hint.Options;
    }
    return {};
}

JsonValue JsonOfOption(const ConfigValueOptions::Value& value) {
    return std::visit([](const auto& plain) { return JsonValue(plain); }, value);
}

void CreateSetEditor(Node* parent, const std::string& name, const ConfigValueOptions& options, int start,
                     ValueChanged changed) {
    const int count = static_cast<int>(options.Values.size());
    const auto textAt = [values = options.Values](int index) { return PlainTextOf(JsonOfOption(values.at(index))); };
    // The at() in textAt throws outside the set, so the start and every later step go through
    // LoopBy first. With 3 values, a step of 1 from index 2 asks it for 3 with a count of 3.
    int index = ConfigValueExtensions::LoopBy(start, count);
    DebugIterator* iterator = DebugIterator::Create(parent, name, textAt(index));
    // The position sits behind a shared pointer because copies captured by a lambda are const, and
    // each step must build on the one before.
    iterator->Stepped.AddCall(iterator, [=, current = std::make_shared<int>(index)](int step) {
        *current = ConfigValueExtensions::LoopBy(*current + step, count);
        iterator->SetValue(textAt(*current));
        // The index is passed on, not the value at it. CreateValueEditor reads the text back as an
        // index, so the two must agree.
        changed(*current);
    });
}

void CreateRangeEditor(Node* parent, const std::string& name, const ConfigValueOptions& options, JsonValue value,
                       ValueChanged changed) {
    // Options with a Min need a Max and a DefaultValue as well, since all three are dereferenced
    // here.
    const bool isWhole = std::holds_alternative<int>(*options.Min);
    const float min = JsonOfOption(*options.Min).To<float>(), max = JsonOfOption(*options.Max).To<float>();
    float start = 0;
    // A value that is no number or lies below the range starts at the default. An item_size_x of 0
    // is under 45, so its slider starts at 80.
    if (!value.TryTo(start) || start < min) start = JsonOfOption(*options.DefaultValue).To<float>();
    DebugSlider::Create(parent, name, min, max, start, isWhole, [=](float chosen) {
        changed(isWhole ? JsonValue(static_cast<int>(chosen)) : JsonValue(chosen));
    });
}

void CreateEditor(Node* parent, const std::string& name, const ValueType& type, const ConfigValueOptions& options,
                  const JsonValue& value, ValueChanged changed);

// After a change of any field, the whole object is passed on.
void CreateObjectEditor(Node* parent, const std::string& name, const ValueType& type, const JsonValue& value,
                        ValueChanged changed) {
    const ClassInfo& owner = type.describedClass();
    // Without an object to start from, a newly made instance supplies the fields. The callbacks of
    // all fields share this one copy, so an edit of one keeps the earlier edits of the others.
    const auto object = std::make_shared<JsonValue>(value.IsObject() ? value : JsonValue::Of(owner.make().get(), type));
    Node* content = DebugObject::Create(parent, name)->Content();
    for (const Field& field : owner.fields) {
        const ConfigValueOptions options = HintOf(owner, field);
        if (!field.isPublic || options.HideInDebug) continue;
        const auto write = [object, changed, name = field.name](const JsonValue& part) {
            (*object)[name] = part;
            changed(*object);
        };
        // The const view can't add a field, so a missing one stays missing until it is edited.
        CreateEditor(content, field.name, field.type(), options, std::as_const(*object)[field.name], write);
    }
}

void CreateEditor(Node* parent, const std::string& name, const ValueType& type, const ConfigValueOptions& options,
                  const JsonValue& value, ValueChanged changed) {
    // A pointer is edited as the thing it points to, with the same options and value.
    if (type.kind == ValueKind::Pointer) {
        CreateEditor(parent, name, type.element(), options, value, std::move(changed));
    } else if (type.kind == ValueKind::Class) {
        CreateObjectEditor(parent, name, type, value, std::move(changed));
    } else if (options.Min) {
        CreateRangeEditor(parent, name, options, value, std::move(changed));
    } else {
        DebugInputField::Create(parent, name, value, type, std::move(changed));
    }
}

JsonValue ObjectInForce(app::ConfigValue key, const ValueType& type, OverriddenAbParams& record) {
    // The text is read into a real instance and turned back into JSON, so the editor starts from
    // the object that the record yields, with the default used where the text can't be read.
    const std::shared_ptr<void> object = type.describedClass().make();
    record.ReadMerged(key, type, record.Defaults().Find(key, type), object.get());
    return JsonValue::Of(object.get(), type);
}

}  // namespace

void CreateValueEditor(Node* parent, app::ConfigValue key, const std::shared_ptr<OverriddenAbParams>& record) {
    const ConfigValueOptions options = ConfigValueOptions::Of(key);
    const std::string name = EnumName(key);
    const auto write = [record, key](const JsonValue& value) { record->Texts[key] = PlainTextOf(value); };
    if (options.Type) {
        return CreateObjectEditor(parent, name, *options.Type, ObjectInForce(key, *options.Type, *record), write);
    }
    // A key without a text gets an empty one here, so merely showing its editor adds it to the
    // record.
    const std::string& text = record->Texts[key];
    if (!options.Values.empty()) {
        int index = 0;
        ConfigValueExtensions::TryParseValue(text, index);
        return CreateSetEditor(parent, name, options, index, write);
    }
    // The type of the input field follows the alternative that the default holds: an int default
    // gives a field for an int. Without a default, a text takes its place.
    const auto typeOfValue = []<class T>(const T&) { return &TypeOf<T>(); };
    CreateEditor(parent, name, *std::visit(typeOfValue, options.DefaultValue.value_or("")), options, text, write);
}

}  // namespace vellicor::devtools
