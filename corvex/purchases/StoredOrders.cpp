#include "corvex/purchases/StoredOrders.h"

#include "base/Json.h"
#include "corvex/data/puppet/ByteReader.h"
#include "corvex/utils/Debugger.h"
#include "device/Folder.h"

namespace corvex {

namespace {

constexpr const char* fileName = "purchases";

void addText(std::string& file, std::string_view text)
{
    if (text.size() > 0xFFFF)
        throw Error("An order has ", text.size(), " bytes: too many for the file of orders.");
    file += static_cast<char>(text.size() >> 8);
    file += static_cast<char>(text.size());
    file += text;
}

/// Absent if the text is no order.
Value parseOrder(std::string_view json)
{
    try {
        const Value order = parseJson(json);
        return order.isRecord() ? order : Value();
    } catch (const Error&) {
        return {};
    }
}

} // namespace

Value readStoredOrders(const device::Folder& documents)
{
    Value orders = Value::record();
    if (!documents.has(fileName))
        return orders;
    const std::string file = documents.read(fileName);
    ByteReader reader(file);
    bool isDamaged = false;
    while (!reader.isAtEnd() && !isDamaged) {
        try {
            const std::string transactionId = reader.readText();
            if (const Value order = parseOrder(reader.readText()); order.isRecord())
                orders.set(transactionId, order);
        } catch (const Error&) { // It was cut.
            isDamaged = true;
        }
    }
    if (isDamaged)
        Debugger::logWarning("StoredOrders", "The file of orders is cut off after ", orders.size(), " orders.");
    return orders;
}

void writeStoredOrders(device::Folder& documents, const Value& orders)
{
    std::string file;
    for (const auto& [transactionId, order] : orders.entries()) {
        addText(file, transactionId);
        addText(file, toJson(order));
    }
    documents.write(fileName, file);
}

} // namespace corvex
