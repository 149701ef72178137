#include "foundation/json/record.h"

#include "foundation/errors.h"
#include "foundation/json/record_info.h"
#include "foundation/json/register_record.h"

#include <atomic>
#include <map>
#include <new>

namespace kestrova {

namespace {

/// Stored in memory directly before each record on the heap.
struct alignas(16) Header {
    const RecordInfo* Type;
    std::atomic<int> Owners = 1;

    static Header& Of(void* record) { return static_cast<Header*>(record)[-1]; }
};

std::map<std::string_view, const RecordInfo*>& KnownRecords() {
    static auto& records = *new std::map<std::string_view, const RecordInfo*>;
    return records;
}

}  // namespace

void record_detail::ThrowNullReference() { throw NullReferenceError("The record is null."); }

void record_detail::ThrowMisplacedBase(std::string_view record) {
    throw InvalidOperationError(
        std::string(record) +
        " must begin with its base record: derive from that first, and give it a virtual "
        "destructor if the derived one has virtual functions.");
}

const RecordInfo& RecordRef::Type() const { return *Header::Of(record_).Type; }

bool RecordRef::Is(const RecordInfo& type) const { return record_ && Type().IsOrDerivesFrom(type); }

RecordRef RecordRef::Make(const RecordInfo& type) {
    if (!type.Construct)
        throw InvalidOperationError("There can be no " + type.Name + ", only derived records.");
    struct Memory {
        explicit Memory(std::size_t size) : Start(::operator new(size)) {}
        ~Memory() { ::operator delete(Start); }
        void* Start;
    } memory(sizeof(Header) + type.Size);
    auto* const header = new (memory.Start) Header{&type};
    type.Construct(header + 1);
    memory.Start = nullptr;
    RecordRef made;
    made.record_ = header + 1;
    return made;
}

void RecordRef::AddOwner(void* record) { Header::Of(record).Owners.fetch_add(1, std::memory_order_relaxed); }

void RecordRef::RemoveOwner(void* record) noexcept {
    Header& header = Header::Of(record);
    // A single owner needs no atomic decrement: no other thread can copy the reference.
    const bool isLast = header.Owners.load(std::memory_order_acquire) == 1 ||
                        header.Owners.fetch_sub(1, std::memory_order_acq_rel) == 1;
    if (!isLast) return;
    header.Type->Destroy(record);
    ::operator delete(&header);
}

RecordInfo::RecordInfo(std::string_view name, const RecordInfo* base, std::span<const Field> ownFields,
                       std::size_t size, void (*construct)(void*), void (*destroy)(void*))
    : Name(name), Base(base), Size(size), Construct(construct), Destroy(destroy) {
    if (base) Fields = base->Fields;
    Fields.insert(Fields.end(), ownFields.begin(), ownFields.end());
}

bool RecordInfo::IsOrDerivesFrom(const RecordInfo& other) const {
    const RecordInfo* each = this;
    while (each && each != &other) each = each->Base;
    return each != nullptr;
}

const Field* RecordInfo::FindField(std::string_view name) const {
    const auto found = std::ranges::find(Fields, name, &Field::Name);
    return found == Fields.end() ? nullptr : &*found;
}

const RecordInfo& RecordInfo::Register(const RecordSpaceName& space) {
    TypeName = Name;
    if (!space.Space.empty()) TypeName = fmt::format("{}.{}, {}", space.Space, Name, space.Module);
    if (!KnownRecords().emplace(TypeName, this).second)
        throw InvalidOperationError("Two records are called \"" + TypeName + "\".");
    return *this;
}

const RecordInfo* RecordInfo::Find(std::string_view typeName) {
    const auto found = KnownRecords().find(typeName);
    return found == KnownRecords().end() ? nullptr : found->second;
}

std::vector<const RecordInfo*> RecordInfo::All() {
    std::vector<const RecordInfo*> all;
    for (const auto& [name, info] : KnownRecords()) all.push_back(info);
    return all;
}

}  // namespace kestrova
