/*
 * Writes objects to tokens and fills objects from them, guided by the descriptions of their
 * classes instead of code for each class. A plan, made once for a class and style, says which
 * fields take part and under what names; Writer and Reader both follow it, which keeps the two
 * directions in step. Both walk a value recursively by its kind and hand classes to Object, which
 * picks the form: map, text, packed numbers or a list with a class id. The style also decides how
 * strict reading is: Content fails at a misfit, while the others skip it and go on. When a save is
 * read from MessagePack, values that no field takes are kept beside the record and merged in again
 * on writing.
 */
#include "engine/formats/records.h"

#include "engine/assets/asset.h"
#include "engine/base/log.h"
#include "engine/formats/json.h"
#include "engine/formats/message_pack.h"
#include "engine/formats/unread.h"
#include "engine/text/number.h"

namespace engine {
namespace {

// The fields of a class as one style sees them, worked out once.
struct Member {
    // Points at the class's own description of the field; MakePlan compares these addresses to
    // tell own fields from inherited ones.
    const Field* field;
    ptrdiff_t offset; // of the part of the object that the field belongs to
    std::string_view name;
    bool obeysWrite; // written as the field's `write` says; else always
};

struct Plan {
    std::vector<Member> members;
    int lastIndex = 0; // of a packed array
    // Offset of the Unread field from the start of the whole object, -1 if the class has none.
    ptrdiff_t unread = -1;

    // What the record keeps of newer versions; null if it doesn't.
    Unread* UnreadOf(void* whole) const {
        return unread < 0 ? nullptr : reinterpret_cast<Unread*>(static_cast<char*>(whole) + unread);
    }
};

// Collects the fields of the class and its bases first, then drops those that the style or save
// form leaves out, and names the rest last. The order matters: whether a save goes by keys is
// known only when every field has been seen.
Plan MakePlan(const Class& itsClass, RecordStyle style) {
    Plan plan;
    const bool save = style == RecordStyle::Save;
    const bool packed =
        save && (itsClass.saveForm == SaveForm::PackedInt || itsClass.saveForm == SaveForm::PackedArray);
    bool keyed = false;
    // Any address serves: fields are only located, not touched.
    void* const probe = reinterpret_cast<void*>(uintptr_t(0x10000));
    itsClass.ForEachField(probe, [&](const Field& field, void* part) {
        const ptrdiff_t offset = static_cast<char*>(part) - static_cast<char*>(probe);
        // This field holds leftovers for the record, so it never becomes a member of its own.
        if (field.type->id == typeid(Unread)) {
            plan.unread = offset + field.offset;
            return;
        }
        plan.members.push_back({&field, offset});
        keyed |= !field.key.empty();
    });
    // One key on any field makes a save go by keys, and fields without one then drop out. A class
    // saved as Named ignores its keys and keeps all its fields.
    keyed &= itsClass.saveForm != SaveForm::Named;
    const bool inherited = itsClass.saveForm == SaveForm::Tagged;
    const auto isOwn = [&itsClass](const Member& member) {
        return std::any_of(itsClass.Fields().begin(), itsClass.Fields().end(),
                           [&member](const Field& own) { return &own == member.field; });
    };
    if (packed) {
        // Packed forms take only the class's own fields that have an index; those of bases are
        // left out.
        std::erase_if(plan.members, [&](const Member& m) { return m.field->index < 0 || !isOwn(m); });
        for (const Member& m : plan.members) plan.lastIndex = std::max(plan.lastIndex, m.field->index);
    } else if (save && keyed) {
        // Inherited fields stay only in the Tagged form.
        std::erase_if(plan.members, [&](const Member& m) { return m.field->key.empty() || !(inherited || isOwn(m)); });
    }
    for (Member& m : plan.members) {
        // Content never gets here with true, so it uses the plain field names and writes every
        // field. Json and Log use the key wherever a field has one, and Save only if the whole
        // class goes by keys.
        m.obeysWrite =
            !m.field->key.empty() && (save ? keyed : style == RecordStyle::Json || style == RecordStyle::Log);
        m.name = m.obeysWrite ? m.field->key : m.field->name;
    }
    return plan;
}

const Plan& PlanOf(const Class& itsClass, RecordStyle style) {
    struct Plans {
        std::unordered_map<const Class*, Plan> all;
        const Class* lastClass = nullptr; // lists hold many of one class
        const Plan* last = nullptr;
    };
    // The array has one place for each style up to Content, so no style may have a higher value
    // than that one.
    static Plans ofStyle[size_t(RecordStyle::Content) + 1];
    Plans& plans = ofStyle[size_t(style)];
    if (plans.lastClass == &itsClass) return *plans.last;
    auto found = plans.all.find(&itsClass);
    if (found == plans.all.end()) found = plans.all.emplace(&itsClass, MakePlan(itsClass, style)).first;
    plans.lastClass = &itsClass;
    // The pointer stays good while more plans are added, since an unordered_map doesn't move its
    // elements when it grows.
    return *(plans.last = &found->second);
}

// Outside Content a class with fields is written as its fields even if it can be printed.
// Reader::Object makes the same choice for `parse`; the two have to agree.
bool IsText(const Class& itsClass, RecordStyle style) {
    return itsClass.print && (style == RecordStyle::Content || itsClass.Fields().empty());
}

// Runs the hook of every base and then the class's own.
void RunHooks(const Class& itsClass, void* whole, Operation<void*> Class::*hook) {
    // Each base gets the address of its own part, not that of the whole object.
    for (const Class::BaseLink& link : itsClass.Bases())
        RunHooks(*link.base, static_cast<char*>(whole) + link.offset, hook);
    if (itsClass.*hook) (itsClass.*hook)(whole);
}

// The value of a field: its memory, or a copy where reading it is an operation.
class MemberValue {
public:
    MemberValue(const Member& member, void* whole) {
        void* part = static_cast<char*>(whole) + member.offset;
        if (member.field->get)
            data = (copy = std::make_unique<FieldValue>(*member.field, part))->Data();
        else
            data = static_cast<char*>(part) + member.field->offset;
    }
    void* Data() { return data; }
    // Has to follow every change made through Data. Where the field has a `get`, Data points to a
    // copy, and without this call the change would be lost with it.
    void Store() {
        if (copy) copy->Store();
    }

private:
    std::unique_ptr<FieldValue> copy; // rarely needed
    void* data;
};

// A class is only known once somebody asked for its description.
const Class* FindSubClass(const Class& declared, const std::type_info& type) {
    const Class* found = Classes::Find(type);
    // Asks the declared subclasses for their descriptions one by one until the type matches; null
    // if none does.
    for (size_t i = 0; !found && i < declared.subClasses.size(); ++i)
        if (const Class& subClass = declared.subClasses[i](); subClass.Id() == type) found = &subClass;
    return found;
}

// Decides what may be left out of a record. On reading, a member that is left out isn't touched
// and keeps what the object held before, so only values that say nothing may count as default
// here.
bool IsDefault(const Type& type, const void* value) {
    switch (type.kind) {
    case Kind::Bool:
        return !*static_cast<const bool*>(value);
    case Kind::Int:
        return *static_cast<const int32_t*>(value) == 0;
    case Kind::Long:
    case Kind::Enum:
        return ReadWhole(type, value) == 0;
    case Kind::Float:
        return *static_cast<const float*>(value) == 0;
    case Kind::Text:
        return static_cast<const std::string*>(value)->empty();
    case Kind::Nullable:
    case Kind::Shared: {
        const void* inside = type.inside(const_cast<void*>(value));
        // A value that is present but 0 differs from null and is written; a present but empty text
        // counts as nothing.
        return !inside || (type.item && type.item->kind == Kind::Text && IsDefault(*type.item, inside));
    }
    case Kind::Ref:
        return !type.target(value);
    default:
        return false; // lists and the like are written even when they are empty
    }
}

// Value chooses by the kind of a type, Object by the form of a class, and Members writes the map
// of fields. Each of them writes exactly one complete value, because the counts given to lists and
// maps rely on that.
class Writer {
public:
    Writer(TokenWriter& out, RecordStyle style) : out(out), style(style) {}

    void Value(const Type& type, const void* value) {
        void* const v = const_cast<void*>(value); // the table has no operations for const values; nothing is changed
        switch (type.kind) {
        case Kind::Bool:
            return out.Bool(*static_cast<const bool*>(value));
        case Kind::Byte:
        case Kind::Short:
        case Kind::Int:
        case Kind::Long:
            return out.Int(ReadWhole(type, value));
        case Kind::Float:
            return out.Float(*static_cast<const float*>(value));
        case Kind::Double:
            return out.Double(*static_cast<const double*>(value));
        case Kind::Text:
            return out.Text(*static_cast<const std::string*>(value));
        case Kind::Enum:
            // Authors see the printed form of an enum; the other styles store its number.
            if (style == RecordStyle::Content) return out.Text(PrintValue(type, value));
            return out.Int(ReadWhole(type, value));
        case Kind::Record:
            return Object(type.record(), v, nullptr);
        case Kind::List: {
            const size_t count = type.count(value);
            out.List(count);
            for (size_t i = 0; i < count; ++i) Value(*type.item, type.at(v, i));
            return out.ListEnd();
        }
        case Kind::Map: {
            const size_t count = type.count(value);
            out.Map(count);
            for (size_t i = 0; i < count; ++i) {
                Key(*type.key, type.keyAt(value, i));
                Value(*type.item, type.valueAt(v, i));
            }
            return out.MapEnd();
        }
        case Kind::Nullable: {
            const void* inside = type.inside(v);
            return inside ? Value(*type.item, inside) : out.Null();
        }
        case Kind::Shared: {
            void* inside = type.inside(v);
            if (!inside) return out.Null();
            if (type.item) return Value(*type.item, inside);
            const Class& declared = type.record();
            // The object may be of a subclass. That class's description works from the start of
            // the whole object, hence insideWhole and not `inside`. If the subclass can't be
            // found, the part known from the declared class is written.
            if (declared.Id() != type.insideType(v))
                if (const Class* itsClass = FindSubClass(declared, type.insideType(v)))
                    return Object(*itsClass, type.insideWhole(v), &declared);
            return Object(declared, inside, &declared);
        }
        case Kind::Ref:
            return Reference(type, value);
        }
    }

    // `declared` is the class that a reader will expect when the object may be of another, else null.
    void Object(const Class& itsClass, void* whole, const Class* declared) {
        // These two carry a value that is already written out, so neither fields nor hooks matter
        // for them.
        if (itsClass.Id() == typeid(JsonValue)) return out.Json(static_cast<const JsonValue*>(whole)->json);
        if (itsClass.Id() == typeid(PackedValue)) return out.Packed(*static_cast<const PackedValue*>(whole)->bytes);
        if (IsText(itsClass, style)) return out.Text(itsClass.print(whole));
        // Runs before any field is looked at, since the hook may change the fields that are
        // counted and written below. Classes written as text have returned already and get no
        // hook.
        RunHooks(itsClass, whole, &Class::beforeWrite);
        if (style != RecordStyle::Save) return Members(itsClass, whole, declared);
        switch (itsClass.saveForm) {
        case SaveForm::PackedInt:
            return out.Int(Packed(PlanOf(itsClass, style), whole, 0));
        case SaveForm::PackedArray: {
            const Plan& plan = PlanOf(itsClass, style);
            // With a single number the list is left out; the reader takes either form.
            if (plan.lastIndex == 0) return out.Int(Packed(plan, whole, 0));
            out.List(size_t(plan.lastIndex) + 1);
            for (int i = 0; i <= plan.lastIndex; ++i) out.Int(Packed(plan, whole, i));
            return out.ListEnd();
        }
        case SaveForm::Tagged:
            // An id of 0 stands for a class that has none.
            if (itsClass.classId == 0) {
                Log::Error("Cann't find id by subclass");
                return out.Null(); // an item that is left out would break everything behind it
            }
            out.List(2);
            out.Int(itsClass.classId);
            Members(itsClass, whole, nullptr);
            return out.ListEnd();
        default:
            if (const Unread* unread = PlanOf(itsClass, style).UnreadOf(whole); unread && !unread->parts.empty()) {
                // The known members are written aside first, because AddTo needs the finished
                // record to put the unread parts into.
                std::string record;
                MessagePackWriter packed(record);
                Writer(packed, style).Members(itsClass, whole, nullptr);
                return out.Packed(unread->AddTo(record));
            }
            return Members(itsClass, whole, nullptr);
        }
    }

private:
    // The cheap answers come first: only a field whose writing depends on its value is read, which
    // may mean making a copy.
    static bool Skipped(const Member& member, void* whole) {
        if (!member.obeysWrite || member.field->write == Write::Always) return false;
        if (member.field->write == Write::Never) return true;
        MemberValue value(member, whole);
        // An enum that is written as a number has its number's default, and so on for the others.
        return IsDefault(*member.field->type, value.Data());
    }

    void Members(const Class& itsClass, void* whole, const Class* declared) {
        const std::vector<Member>& members = PlanOf(itsClass, style).members;
        // The class is named only where the reader would otherwise assume another one. As a
        // number, `named` is 1 and counts the additional entry.
        const bool named = style == RecordStyle::Content && declared && declared != &itsClass;
        size_t count = named;
        uint64_t skipped = 0; // a bit for each of the first 64 members, so that few are asked twice
        // Two passes are needed because the size of the map goes out before its entries. Both must
        // skip the same members, or the count would be wrong and everything behind it misread.
        for (size_t i = 0; i < members.size(); ++i) {
            const bool skip = Skipped(members[i], whole);
            count += !skip;
            if (i < 64) skipped |= uint64_t(skip) << i;
        }
        out.Map(count);
        if (named) {
            // Has to be the first entry: Reader::Content looks for the class there and nowhere
            // else.
            out.Key("class");
            out.Text(itsClass.Name());
        }
        for (size_t i = 0; i < members.size(); ++i) {
            const Member& member = members[i];
            if (i < 64 ? skipped >> i & 1 : Skipped(member, whole)) continue;
            out.Key(member.name);
            MemberValue value(member, whole);
            const Type &type = *member.field->type, *as = member.field->writeAs;
            // A secret is hidden only when it is set, so the log still shows whether there is one.
            if (style == RecordStyle::Log && as && as->id == typeid(Secret) && !IsDefault(type, value.Data()))
                out.Text("(secret)");
            else if (as && as->kind == Kind::Text && type.kind != Kind::Text)
                out.Text(PrintValue(type, value.Data()));
            else
                Value(type, value.Data());
        }
        out.MapEnd();
    }

    // Puts the fields with this index side by side in one number. 5 at shift 0 and 3 at shift 4
    // give 5 + 48 = 53. A value has to fit the bits up to the next field, as it isn't masked here.
    static int64_t Packed(const Plan& plan, void* whole, int index) {
        int32_t sum = 0;
        for (const Member& member : plan.members) {
            if (member.field->index != index) continue;
            MemberValue value(member, whole);
            sum += int32_t(uint32_t(ReadWhole(*member.field->type, value.Data())) << member.field->shift);
        }
        return sum;
    }

    // Saves keep keys that aren't texts as whole numbers, the other styles print them. Either way
    // the reader gets a text and parses it.
    void Key(const Type& type, const void* key) {
        if (type.kind == Kind::Text)
            out.Key(*static_cast<const std::string*>(key));
        else if (style != RecordStyle::Save)
            out.Key(PrintValue(type, key));
        else
            out.Key(ReadWhole(type, key));
    }

    // Only Content can name what a reference points to; elsewhere null holds its place.
    void Reference(const Type& type, const void* value) {
        const Watched* target = style == RecordStyle::Content ? type.target(value) : nullptr;
        if (target)
            out.Text(target->LogName());
        else
            out.Null();
    }

    TokenWriter& out;
    const RecordStyle style;
};

// Mirrors Writer. Every method starts with the token reader on the first token of its value and
// leaves it on the last one, also when the value is skipped, so that the loops can go on with
// Next. What doesn't fit goes through Problem; a broken structure that can't be passed over goes
// to in.Fail and ends the reading.
class Reader {
public:
    // `packed` stays null for JSON and for other styles, and with it everything about unread
    // values is switched off.
    Reader(TokenReader& in, RecordStyle style)
        : in(in), style(style), packed(style == RecordStyle::Save ? dynamic_cast<MessagePackReader*>(&in) : nullptr) {}
    // Turns false at the first misfit that was passed over.
    bool allFits = true;

    // `fresh`: the value was just made, so there is nothing of a constructor around it to forget.
    void Value(const Type& type, void* value, bool fresh = false) {
        const Token token = in.Current();
        switch (type.kind) {
        case Kind::Text:
            return Text(*static_cast<std::string*>(value));
        case Kind::Record:
            // A save describes the record completely, with defaults left out. What the constructor
            // around it put here would otherwise survive in the members that are missing. The
            // other styles fill the existing record further.
            if (style == RecordStyle::Save && !fresh) {
                type.destroy(value);
                type.construct(value);
            }
            return Object(type.record(), value);
        case Kind::List:
            if (token != Token::List) return Unfit(type, value, "a list");
            // A list is replaced, not added to. Its items are new, which the `true` below tells
            // Value.
            type.clear(value);
            while (in.Next() != Token::ListEnd) Value(*type.item, type.add(value), true);
            return;
        case Kind::Map:
            return Map(type, value);
        case Kind::Nullable: {
            if (token == Token::Null) return type.clear(value);
            // A value that is already there is filled further; only an empty one is made anew.
            void* inside = type.inside(value);
            return Value(*type.item, inside ? inside : type.make(value));
        }
        case Kind::Shared:
            return Shared(type, value, fresh);
        case Kind::Ref:
            return Reference(type, value);
        default:
            return Number(type, value);
        }
    }

    // The token is checked along with the save form, so a class that is now packed can still be
    // read from a map.
    void Object(const Class& itsClass, void* whole) {
        if (itsClass.Id() == typeid(JsonValue)) {
            static_cast<JsonValue*>(whole)->json = CopyJson();
            return;
        }
        const Token token = in.Current();
        if (style == RecordStyle::Save && itsClass.saveForm == SaveForm::PackedInt && token == Token::Int) {
            Unpack(PlanOf(itsClass, style), whole, 0);
        } else if (style == RecordStyle::Save && itsClass.saveForm == SaveForm::PackedArray &&
                   (token == Token::Int || token == Token::List)) {
            const Plan& plan = PlanOf(itsClass, style);
            // Numbers beyond the last index that this class knows are noted as unread, for a
            // record around it to keep.
            if (token == Token::Int)
                Unpack(plan, whole, 0);
            else
                for (int i = 0; in.Next() != Token::ListEnd; ++i)
                    if (i <= plan.lastIndex)
                        Unpack(plan, whole, i);
                    else
                        SkipUnread();
        } else if (token == Token::Text && itsClass.parse &&
                   (style == RecordStyle::Content || itsClass.Fields().empty())) {
            // Returns without afterRead, as the text form is also written without beforeWrite.
            if (!itsClass.parse(whole, in.Text())) Problem(Quoted() + " doesn't fit here");
            return;
        } else if (token != Token::Map) {
            // What older versions kept as a text, or left out, is a new record now.
            if (token == Token::Null || (token == Token::Text && style == RecordStyle::Save)) return;
            Problem("expected a map");
            return in.Skip();
        } else {
            // What is added to `unread` from here on came from this record or from records inside
            // it that couldn't keep it themselves.
            const size_t begin = Begin(), known = unread.size();
            Members(itsClass, whole);
            if (unread.size() > known) KeepUnread(PlanOf(itsClass, style).UnreadOf(whole), begin, known);
        }
        RunHooks(itsClass, whole, &Class::afterRead);
    }

    // Content: from the map's first token on.
    void Content(const std::function<Made(const std::string&)>& make) {
        if (in.Current() != Token::Map) in.Fail("expected a map");
        bool onKey = in.Next() == Token::Key;
        std::string name;
        if (onKey && in.Text() == "class") {
            if (in.Next() != Token::Text) in.Fail("expected the name of a class");
            name = in.Text();
            onKey = false;
        }
        const Made made = make(name);
        // In an empty map the reader stands on the end already; Members would read past it.
        if (in.Current() != Token::MapEnd) Members(*made.itsClass, made.whole, onKey);
        RunHooks(*made.itsClass, made.whole, &Class::afterRead);
    }

private:
    void Members(const Class& itsClass, void* whole, bool onKey = false) {
        const std::vector<Member>& members = PlanOf(itsClass, style).members;
        size_t next = 0; // members mostly come in the order in which they are written
        while (std::exchange(onKey, false) || in.Next() != Token::MapEnd) {
            const std::string_view key = in.Text();
            size_t tried = 0;
            // Searches in a circle from the member after the last hit. With members a, b, c and
            // the keys a, c, the second search tries b and then finds c. A class without members
            // never enters the loop. A key that comes twice is read into the same field twice.
            while (tried < members.size() && members[next].name != key) {
                next = next + 1 < members.size() ? next + 1 : 0;
                ++tried;
            }
            // In Content an unknown key is logged and reading goes on; in other styles it is
            // passed over without a word.
            if (tried == members.size()) {
                if (style == RecordStyle::Content)
                    Log::Error(in.source + ": " + in.Where() + ": " + itsClass.Name() + " has no field '" +
                               std::string(key) + "'");
                // Moves from the key to its value, so the noted part covers the value alone.
                in.Next();
                SkipUnread();
                continue;
            }
            const Member& member = members[next];
            next = next + 1 < members.size() ? next + 1 : 0;
            in.Next();
            MemberValue value(member, whole);
            Value(*member.field->type, value.Data());
            value.Store();
        }
    }

    // ---- What only a newer version can read, for the record around it that keeps such things

    size_t Begin() const { return packed ? packed->Begin() : 0; }
    void NoteUnread(size_t begin) {
        if (packed) unread.push_back(packed->Since(begin));
    }
    void SkipUnread() {
        // Has to be taken before Skip, which moves the reader's start on to later tokens.
        const size_t begin = Begin();
        in.Skip();
        NoteUnread(begin);
    }
    void KeepUnread(Unread* its, size_t begin, size_t known) {
        // A record without an Unread field leaves the entries in place, so the nearest record
        // around it that has one takes them.
        if (!its) return;
        const std::string_view record = packed->Since(begin);
        its->bytes = record;
        its->parts.clear();
        // Parts are kept as offsets into the record, not into the input: for a record from byte
        // 100 on, a value of 5 bytes at byte 112 becomes 12 and 5.
        for (size_t i = known; i < unread.size(); ++i)
            its->parts.emplace_back(size_t(unread[i].data() - record.data()), unread[i].size());
        unread.resize(known);
    }

    void Unpack(const Plan& plan, void* whole, int index) {
        if (in.Current() != Token::Int) {
            Problem("expected a whole number");
            return in.Skip();
        }
        const int32_t packed = int32_t(in.Int());
        for (const Member& member : plan.members) {
            if (member.field->index != index) continue;
            MemberValue value(member, whole);
            // The shift binds tighter than the mask. From 53, shift 4 with mask 15 gives 3, and
            // shift 0 gives 5.
            WriteWhole(*member.field->type, value.Data(), packed >> member.field->shift & member.field->mask);
            value.Store();
        }
    }

    // Takes null as 0 and a whole number for any kind. Content is stricter with the rest: true and
    // false only fit a Bool or Byte, a fraction only a Float or Double, and a text only an enum.
    // The other styles convert what they can.
    void Number(const Type& type, void* value) {
        switch (in.Current()) {
        case Token::Null:
            return WriteWhole(type, value, 0);
        case Token::Bool:
            if (style == RecordStyle::Content && type.kind != Kind::Bool && type.kind != Kind::Byte) break;
            return WriteWhole(type, value, in.Bool());
        case Token::Int:
            return WriteWhole(type, value, in.Int());
        case Token::Float:
            if (style == RecordStyle::Content && type.kind != Kind::Float && type.kind != Kind::Double) break;
            return WriteNumber(type, value, in.Float());
        case Token::Text:
            if ((type.kind == Kind::Enum || style != RecordStyle::Content) && ParseValue(type, value, in.Text()))
                return;
            return Problem(Quoted() + " doesn't fit here");
        default:
            break;
        }
        Problem(std::string("expected another kind of value than ") + TokenName(in.Current()));
        in.Skip();
    }

    void Text(std::string& value) {
        switch (in.Current()) {
        case Token::Text:
            value = in.Text();
            return;
        case Token::Null:
            value.clear();
            return;
        case Token::Int:
        case Token::Float:
            // Outside Content a number is accepted and turned into its text.
            if (style == RecordStyle::Content) break;
            value = in.Current() == Token::Int ? std::to_string(in.Int()) : NumberText(in.Float());
            return;
        default:
            break;
        }
        Problem("expected a text");
        in.Skip();
    }

    void Map(const Type& type, void* value) {
        if (in.Current() != Token::Map) return Unfit(type, value, "a map");
        // In a save the entries read are all there are; in other styles they join or replace those
        // that the map already has.
        if (style == RecordStyle::Save) type.clear(value);
        engine::Value key(*type.key);
        while (in.Next() != Token::MapEnd) {
            // Keys arrive as texts even if they are numbers, so they are parsed into the key's
            // type. One key variable serves all entries.
            if (ParseValue(*type.key, key.Data(), in.Text())) {
                in.Next();
                Value(*type.item, type.entry(value, key.Data()));
            } else {
                Problem(Quoted() + " can't be a key here");
                // Passes over the value of the refused key as well, so that the next token is a
                // key again.
                in.Next();
                in.Skip();
            }
        }
    }

    // A shared value that is no record is simply made anew. For records a save builds a new
    // object, Content may choose the class by name, and the other styles fill the object that is
    // there.
    void Shared(const Type& type, void* value, bool listItem) {
        const Token token = in.Current();
        if (type.item) {
            if (token == Token::Null) return type.clear(value);
            void* inside = type.make(value);
            return Value(*type.item, inside, true);
        }
        const Class& declared = type.record();
        if (style == RecordStyle::Save) {
            if (declared.saveForm == SaveForm::Tagged) return Tagged(type, value);
            // An entry of a list that is null stands for a new record; a field that is null for none.
            type.clear(value);
            if (token == Token::Null && !listItem) return;
            if ((token == Token::Null || token == Token::Text) && declared.mayBeNone) return;
            // A class that can't be made by itself has no `make`; its data is skipped and the
            // pointer stays empty.
            if (void* made = type.make ? type.make(value) : nullptr) return Object(declared, made);
            return in.Skip();
        }
        if (token == Token::Null) return type.clear(value);
        if (style == RecordStyle::Content && token == Token::Map) {
            return Content([&](const std::string& name) -> Made {
                const Class* itsClass = name.empty() ? &declared : Classes::Find(name);
                if (!itsClass) in.Fail("there is no class " + name);
                std::shared_ptr<void> whole = itsClass->Create();
                // Taken before the move, as `whole` may be empty afterwards. If the pointer is
                // still empty after Adopt, the object's class doesn't fit the declared one.
                void* const object = whole.get();
                if (object) type.Adopt(value, std::move(whole), *itsClass);
                if (!object || !type.inside(value)) in.Fail(itsClass->Name() + " can't stand here");
                return {itsClass, object};
            });
        }
        // What the constructor made is filled further, whatever its class.
        if (void* inside = type.inside(value)) {
            // As in Writer, the description of the real class goes with the start of the whole
            // object, and that of the declared class with `inside`.
            if (const Class* itsClass = Classes::Find(type.insideType(value)))
                return Object(*itsClass, type.insideWhole(value));
            return Object(declared, inside);
        }
        if (void* made = type.make ? type.make(value) : nullptr) return Object(declared, made);
        in.Skip();
    }

    // [class id, {members}], or the members of the declared class alone.
    void Tagged(const Type& type, void* value) {
        const Class& declared = type.record();
        // Cleared first, so the pointer stays empty if the class turns out to be unknown.
        type.clear(value);
        if (in.Current() == Token::Null) return;
        if (in.Current() == Token::Map) {
            if (void* made = type.make ? type.make(value) : nullptr) return Object(declared, made);
            return in.Skip();
        }
        if (in.Current() != Token::List) in.Fail("expected a list");
        // Remembered at the start of the list, so that an unknown object is kept together with its
        // class id.
        const size_t begin = Begin();
        if (in.Next() != Token::Int) in.Fail("expected the number of a class");
        const int64_t id = in.Int();
        if (in.Next() != Token::Map) in.Fail("expected a map");
        const Class* itsClass = nullptr;
        // Only the subclasses listed by the declared class are searched, so an id needs to be
        // unique among them and no further.
        for (const auto& subClass : declared.subClasses)
            if (subClass().classId == id) itsClass = &subClass();
        const std::shared_ptr<void> whole = itsClass ? itsClass->Create() : nullptr;
        if (whole) {
            // The object is filled, hooks included, before the pointer takes it over.
            Object(*itsClass, whole.get());
            type.Adopt(value, whole, *itsClass);
        } else {
            Log::Error("Cann't find subclass by id");
            // Skips the members only; the end of the list is still checked below, and the data
            // behind it is read as usual.
            in.Skip();
        }
        if (in.Next() != Token::ListEnd) in.Fail("expected the end of a list");
        if (!whole) NoteUnread(begin);
    }

    void Reference(const Type& type, void* value) {
        // References aren't restored from other styles: whatever stands here is skipped and the
        // pointer is emptied.
        if (style != RecordStyle::Content || in.Current() == Token::Null) {
            type.point(value, nullptr);
            return in.Skip();
        }
        if (in.Current() != Token::Text) in.Fail("expected the name of an asset");
        const Class* wanted = type.record ? &type.record() : nullptr;
        // Art may be missing, silently.
        const std::string path(in.Text());
        // Without a search function set, every reference stays empty.
        type.point(value, findAsset ? findAsset(wanted, path) : nullptr);
    }

    // Copies exactly one value, token by token. `depth` counts the open lists and maps, so a plain
    // value ends the loop at once and a list ends it with its closing token: for {"a":[1]} the
    // depth goes 1, 1, 2, 2, 1, 0. The sizes given are 0 because JsonWriter ignores them.
    std::string CopyJson() {
        std::string json;
        JsonWriter out(json);
        int depth = 0;
        while (true) {
            switch (in.Current()) {
            case Token::Null:
                out.Null();
                break;
            case Token::Bool:
                out.Bool(in.Bool());
                break;
            case Token::Int:
                out.Int(in.Int());
                break;
            case Token::Float:
                out.Double(in.Float());
                break;
            case Token::Text:
                out.Text(in.Text());
                break;
            case Token::Key:
                out.Key(in.Text());
                break;
            case Token::List:
                out.List(0);
                ++depth;
                break;
            case Token::Map:
                out.Map(0);
                ++depth;
                break;
            case Token::ListEnd:
                out.ListEnd();
                --depth;
                break;
            case Token::MapEnd:
                out.MapEnd();
                --depth;
                break;
            case Token::End:
                break;
            }
            if (depth == 0) return json;
            in.Next();
        }
    }

    // A list or map that isn't one: null empties it.
    void Unfit(const Type& type, void* value, const char* expected) {
        if (in.Current() == Token::Null) return type.clear(value);
        Problem(std::string("expected ") + expected);
        in.Skip();
    }

    // Only authors are told what they wrote; what came from elsewhere may be nobody's business.
    std::string Quoted() const { return style == RecordStyle::Content ? "'" + std::string(in.Text()) + "'" : "a text"; }

    // Authors want to know of every slip. What others wrote is taken as far as it goes, with one line in the log.
    void Problem(const std::string& what) {
        // In Content this doesn't return, so the skipping that callers do afterwards concerns the
        // other styles only.
        if (style == RecordStyle::Content) in.Fail(what);
        if (std::exchange(allFits, false))
            Log::Warning(in.source + (in.source.empty() ? "" : ": ") + in.Where() + ": " + what);
    }

    TokenReader& in;
    const RecordStyle style;
    MessagePackReader* const packed; // `in`, where a save is read from MessagePack
    // Values that no field took, in the order of the input and not yet claimed by a record. They
    // are views into the input bytes.
    std::vector<std::string_view> unread;
};

} // namespace

// These types are recognised by their type id in the code above, so their descriptions stay empty.
void Describe(ClassInfo<JsonValue>&) {}
void Describe(ClassInfo<Secret>&) {}
void Describe(ClassInfo<PackedValue>&) {}

// The caller has already moved the reader to the first token and checks for itself that nothing
// follows.
void ReadContent(TokenReader& reader, const std::function<Made(const std::string&)>& make) {
    Reader(reader, RecordStyle::Content).Content(make);
}

void ReadValue(TokenReader& reader, const Type& type, void* value, RecordStyle style) {
    Reader(reader, style).Value(type, value, true);
}

void WriteMessagePack(std::string& out, const Type& type, const void* value) {
    MessagePackWriter writer(out);
    Writer(writer, RecordStyle::Save).Value(type, value);
}

void ReadMessagePack(std::string_view bytes, const Type& type, void* value) {
    MessagePackReader reader(bytes);
    // A new reader stands on no token yet, while Reader expects to find the first one as the
    // current token.
    reader.Next();
    Reader(reader, RecordStyle::Save).Value(type, value, true);
    // Bytes left over make the reading fail, but only after `value` has been filled.
    reader.RequireEnd();
}

std::string WriteJson(const Type& type, const void* value, RecordStyle style) {
    std::string json;
    JsonWriter writer(json);
    Writer(writer, style).Value(type, value);
    return json;
}

// False means that something didn't fit and was passed over, with the rest read. Broken JSON, and
// any misfit in Content, ends in Fail instead, and `value` may be partly filled by then.
bool ReadJson(std::string_view json, const Type& type, void* value, RecordStyle style) {
    JsonReader tokens(json);
    tokens.Next();
    Reader reader(tokens, style);
    reader.Value(type, value, true);
    tokens.RequireEnd();
    return reader.allFits;
}

} // namespace engine
