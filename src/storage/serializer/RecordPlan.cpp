#include "storage/serializer/RecordPlan.h"

#include <algorithm>
#include <mutex>
#include <unordered_map>

namespace vellicor::storage {

static_assert(std::endian::native == std::endian::little, "values are copied between memory and records as they are");

namespace {

using Plans = std::unordered_map<const ClassInfo*, std::unique_ptr<RecordPlan>>;

// Plans a class and all that it reaches; nothing is kept when one of them can't be stored.
class Planner {
public:
    explicit Planner(const Plans& ready) : _ready(ready) {}

    const RecordPlan& Plan(const ClassInfo& info) {
        if (auto found = _ready.find(&info); found != _ready.end()) return *found->second;
        if (auto found = Planned.find(&info); found != Planned.end()) return *found->second;
        if (info.classId < 0 || info.classId > MaxClassId) Refuse(info, "needs a ClassId from 0 to 208");
        RecordPlan& plan = *(Planned[&info] = std::make_unique<RecordPlan>());
        plan.info = &info;
        plan.classId = static_cast<uint8_t>(info.classId);
        AddFields(plan, info, info.fields.size());
        if (plan.fields.size() > 255) Refuse(info, "has more than 255 fields");
        Index(plan);
        return plan;
    }

    Plans Planned;

private:
    [[noreturn]] static void Refuse(const ClassInfo& info, const std::string& why) {
        throw std::logic_error("record " + info.fullName + " " + why);
    }

    // A class's table has the inherited fields first, records have them last: `end` is where this class's own end.
    void AddFields(RecordPlan& plan, const ClassInfo& info, size_t end) {
        size_t start = end - info.ownFields.size();
        for (size_t i = start; i < end; ++i) {
            const Field& field = plan.info->fields[i];
            if (field.index < 0) continue;
            if (field.index > 255) Refuse(*plan.info, "has an index beyond 255 at " + field.name);
            plan.fields.push_back({static_cast<uint8_t>(field.index), field.offset, Value(plan, field, field.type())});
        }
        if (info.base) AddFields(plan, *info.base, start);
    }

    ValuePlan Value(RecordPlan& plan, const Field& field, const ValueType& type) {
        ValuePlan value;
        value.type = &type;
        switch (type.kind) {
            case ValueKind::Bool:
                value.coding = ValuePlan::Bool;
                value.code = BoolCode;
                value.width = 1;
                break;
            case ValueKind::Integer:
            case ValueKind::Enum:
                value.code = IntegerCode(type);
                value.width = type.size;
                break;
            case ValueKind::Float:
                if (type.size != sizeof(float)) Refuse(*plan.info, "has a double at " + field.name);
                value.code = FloatCode;
                value.width = type.size;
                break;
            case ValueKind::String:
                value.coding = ValuePlan::String;
                value.code = StringCode;
                break;
            case ValueKind::List:
                value.coding = ValuePlan::List;
                value.code = field.isArray ? ArrayCode : ListCode;
                value.element = std::make_unique<ValuePlan>(Value(plan, field, type.element()));
                break;
            case ValueKind::Map:
                value.coding = ValuePlan::Map;
                value.code = DictionaryCode;
                value.key = std::make_unique<ValuePlan>(Value(plan, field, type.key()));
                if (value.key->coding > ValuePlan::String)
                    Refuse(*plan.info, "has keys of no plain type at " + field.name);
                value.element = std::make_unique<ValuePlan>(Value(plan, field, type.element()));
                break;
            case ValueKind::Class:
                value.coding = ValuePlan::Record;
                value.record = &Plan(type.describedClass());
                value.code = value.record->classId;
                if (std::ranges::find(plan.nested, value.record) == plan.nested.end())
                    plan.nested.push_back(value.record);
                break;
            case ValueKind::Pointer:
                value.coding = ValuePlan::Pointer;
                value.element = std::make_unique<ValuePlan>(Value(plan, field, type.element()));
                value.code = value.element->code;
                if (value.element->coding <= ValuePlan::Fixed || !type.make) {
                    Refuse(*plan.info, "has an optional value that can't be stored at " + field.name);
                }
                break;
            default:
                Refuse(*plan.info, "has a value that can't be stored at " + field.name);
        }
        return value;
    }

    static uint8_t IntegerCode(const ValueType& type) {
        switch (type.size) {
            case 1:
                return ByteCode;
            case 2:
                return type.isSigned ? ShortCode : UShortCode;
            case 4:
                return type.isSigned ? IntCode : UIntCode;
            default:
                return type.isSigned ? LongCode : ULongCode;
        }
    }

    static void Index(RecordPlan& plan) {
        plan.description = {plan.classId, static_cast<uint8_t>(plan.fields.size())};
        for (const FieldPlan& field : plan.fields) {
            if (plan.byIndex[field.index]) Refuse(*plan.info, "uses index " + std::to_string(field.index) + " twice");
            plan.byIndex[field.index] = &field;
            if (size_t width = field.value.Width()) {
                plan.fixedWidth += width;
            } else {
                plan.varying.push_back(&field);
            }
            plan.description.push_back(field.index);
            DescribeType(plan.description, field.value);
        }
    }

    static void DescribeType(Bytes& description, const ValuePlan& value) {
        if (value.coding == ValuePlan::Pointer) return DescribeType(description, *value.element);
        description.push_back(value.code);
        if (value.key) DescribeType(description, *value.key);
        if (value.element) DescribeType(description, *value.element);
    }

    const Plans& _ready;
};

void Collect(const RecordPlan& plan, std::array<const RecordPlan*, MaxClassId + 1>& known, Bytes& block) {
    const RecordPlan*& place = known[plan.classId];
    if (place == &plan) return;
    if (place) {
        throw std::logic_error("records " + place->info->fullName + " and " + plan.info->fullName +
                               " meet in one container with the same class id");
    }
    place = &plan;
    block.insert(block.end(), plan.description.begin(), plan.description.end());
    for (const RecordPlan* nested : plan.nested) Collect(*nested, known, block);
}

Bytes BlockOf(const RecordPlan& root) {
    Bytes block;
    std::array<const RecordPlan*, MaxClassId + 1> known{};
    Collect(root, known, block);
    if (block.size() > MaxCount)
        throw std::logic_error("record " + root.info->fullName + " needs too long a description");
    return block;
}

}  // namespace

size_t ValuePlan::LeastWidth() const {
    switch (coding) {
        case Bool:
        case Fixed:
            return width;
        case Record:
            return 0;  // the stored description may list no field
        case Pointer:
            return element->LeastWidth();
        default:
            return 2;
    }
}

const RecordPlan& RecordPlan::Of(const ClassInfo& info) {
    static std::mutex mutex;
    static Plans plans;
    std::lock_guard lock(mutex);
    auto found = plans.find(&info);
    if (found == plans.end()) {
        Planner planner(plans);
        planner.Plan(info);
        plans.merge(planner.Planned);
        found = plans.find(&info);
    }
    RecordPlan& plan = *found->second;
    if (plan.descriptionBlock.empty()) plan.descriptionBlock = BlockOf(plan);
    return plan;
}

}  // namespace vellicor::storage
