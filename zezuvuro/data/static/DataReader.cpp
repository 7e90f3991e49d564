#include "zezuvuro/data/static/DataReader.h"

namespace zezuvuro {

namespace {

bool isKind(const Value& value, Value::Kind kind)
{
    return value.kind() == kind || (kind == Value::Kind::text && value.isNumber());
}

const Value& need(const Value& value, Value::Kind kind)
{
    if (!isKind(value, kind))
        throw TypeError("A ", kindName(kind), " is needed here, not ", kindName(value.kind()), ".");
    return value;
}

} // namespace

int readInt(const Value& item)
{
    return toInt(need(item, Value::Kind::number));
}

double readNumber(const Value& item)
{
    return need(item, Value::Kind::number).number();
}

std::string readText(const Value& item)
{
    return toText(need(item, Value::Kind::text));
}

DataReader::DataReader(const Value& record) : _record(need(record, Value::Kind::record)) {}

Value DataReader::valueOf(std::string_view key, Value::Kind kind) const
{
    Value value = _record[key];
    if (value.isNothing())
        return {};
    return inside(key, [&] { return need(value, kind); });
}

Value DataReader::valueOrThrow(std::string_view key, Value::Kind kind) const
{
    Value value = valueOf(key, kind);
    if (value.isAbsent())
        throw Error(key, " is missing.");
    return value;
}

int DataReader::intOr(std::string_view key, int otherwise) const
{
    Value value = valueOf(key, Value::Kind::number);
    return value.isAbsent() ? otherwise : toInt(value);
}

int DataReader::intOrThrow(std::string_view key) const
{
    return toInt(valueOrThrow(key, Value::Kind::number));
}

double DataReader::numberOr(std::string_view key, double otherwise) const
{
    Value value = valueOf(key, Value::Kind::number);
    return value.isAbsent() ? otherwise : value.number();
}

double DataReader::numberOrThrow(std::string_view key) const
{
    return valueOrThrow(key, Value::Kind::number).number();
}

bool DataReader::flagOr(std::string_view key, bool otherwise) const
{
    Value value = valueOf(key, Value::Kind::flag);
    return value.isAbsent() ? otherwise : value.flag();
}

std::string DataReader::textOr(std::string_view key, std::string_view otherwise) const
{
    Value value = valueOf(key, Value::Kind::text);
    return value.isAbsent() ? std::string(otherwise) : toText(value);
}

std::string DataReader::textOrThrow(std::string_view key) const
{
    return toText(valueOrThrow(key, Value::Kind::text));
}

Value DataReader::recordOrNothing(std::string_view key) const
{
    return valueOf(key, Value::Kind::record);
}

} // namespace zezuvuro
