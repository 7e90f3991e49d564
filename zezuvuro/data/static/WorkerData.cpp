#include "zezuvuro/data/static/WorkerData.h"

#include "corvex/utils/NumberUtils.h"

namespace zezuvuro {

SlackerData::SlackerData(const Value& record) : DataReader(record.isNothing() ? Value::record() : record)
{
    for (ContraptionItemData& input : inputs)
        std::erase_if(input.itemIds, [](const std::string& id) { return !canPayWith(id); });
    std::erase_if(inputs, [](const ContraptionItemData& input) { return input.itemIds.empty(); });
}

std::string SlackerData::getSlackerTypeIcon(std::string_view type)
{
    if (type == "repeater")
        return "iconRepeaterCloud";
    if (type == "contraption")
        return "iconContraptionStarburst";
    return "";
}

std::string WorkerData::constructLetter()
{
    auto pick = [](const std::vector<std::string>& texts) {
        return texts[static_cast<std::size_t>(NumberUtils::randomRange(0, static_cast<double>(texts.size() - 1)))];
    };
    std::vector<std::string> templates = Localization::getWordGroup("LETTER_TEMPLATES");
    std::string letter = templates.empty() ? "" : pick(templates);
    for (std::size_t open = 0; (open = letter.find('{', open)) != std::string::npos; ++open) {
        std::size_t close = letter.find('}', open);
        if (close == std::string::npos)
            break;
        std::vector<std::string> words =
            Localization::getWordGroup(concat({"LETTERWORD_", letter.substr(open + 1, close - open - 1), "_LIST"}));
        if (!words.empty())
            letter.replace(open, close - open + 1, pick(words));
    }
    return letter;
}

DataReader WorkerData::art() const
{
    Value art = recordOrNothing("art");
    return DataReader(art.isAbsent() ? Value::record() : art);
}

} // namespace zezuvuro
