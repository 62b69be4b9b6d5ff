/*
 * Works out, at run time, the flat list of columns that a row class has in its table file, from
 * the reflected fields of a sample row. ColumnsOf puts the key first, then walks the fields in
 * order and lets Collector turn each address into an offset from the start of the sample, so that
 * the columns fit other rows of the class too. KeyOf relies on the key being in first place, and
 * Validate checks the version number that precedes the rows.
 */
#include "common/tables/row_type.h"

#include <stdexcept>

#include "common/tables/game_data_serializer.h"
#include "engine/log.h"

namespace {
struct Collector {
    const char* row;
    std::vector<Column> columns;

    void Add(std::string name, const Type& type, const void* at) {
        const bool isText = type.kind == Type::Kind::Text;
        // Column::Number reads exactly four bytes as an int32_t, so a float or a 64-bit number is
        // refused here.
        if (!isText && (type.kind != Type::Kind::Integer || type.size != sizeof(int32_t)))
            throw std::logic_error(name + ": a table has no columns of type " + std::string(type.name));
        columns.push_back({std::move(name), static_cast<uint32_t>(static_cast<const char*>(at) - row), isText});
    }
};

size_t Length(const Field& field, const void* row) {
    const Type& type = field.type();
    return type.kind == Type::Kind::List ? type.count(field.In(row)) : 0;
}
}  // namespace

std::vector<Column> ColumnsOf(const Type& type, const void* row, const KeyColumn& key) {
    Collector found{static_cast<const char*>(row), {}};
    if (key.at) {
        found.Add("Key", key.isText ? TypeOf<std::string>() : TypeOf<int32_t>(), key.at);
        found.columns.back().isByte = key.isByte;
    }
    for (size_t i = 0; i < type.fields.size(); ++i) {
        const Field& field = type.fields[i];
        const Type& kind = field.type();
        const std::string name(field.name);
        if (kind.kind == Type::Kind::Record) {
            for (const Field& part : kind.fields)
                found.Add(name + std::string(part.name), part.type(), part.In(field.In(row)));
        } else if (const size_t length = Length(field, row)) {
            // Arrays of one length that follow each other are pairs.
            const bool paired = i + 1 < type.fields.size() && Length(type.fields[i + 1], row) == length;
            // Two lists A and B of length 2 give A[0], B[0], A[1], B[1]; a third of that length
            // starts anew.
            for (size_t n = 0; n < length; ++n)
                for (size_t each = i; each <= i + paired; ++each) {
                    const Field& array = type.fields[each];
                    void* element = array.type().add(const_cast<void*>(array.In(row)), nullptr, n);
                    found.Add(std::string(array.name) + '[' + std::to_string(n) + ']', array.type().element(), element);
                }
            // Steps over the partner, whose columns are already in the list.
            i += paired;
        } else {
            found.Add(name, kind, field.In(row));
        }
    }
    return std::move(found.columns);
}

std::string RowType::KeyOf(const void* row) const {
    const Column& key = columns.front();
    return key.isText ? key.Text(row) : std::to_string(key.Number(row));
}

bool BinaryTemplateDataAttribute::Validate(ReadStream& stream, const RowType& type) {
    int32_t hash = 0;
    GameDataSerializer::DeSerialize(stream, hash);
    if (type.info->Accepts(hash)) return true;
    Log::Error("[{}] is failed. TEMPLATE_VERSION mismatch. file hashcode : {} / code hashcode {}", type.name, hash,
               GetTemplateHashCode(type));
    return false;
}
