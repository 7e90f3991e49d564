#include "zezuvuro/ui/widget/typedText.h"

#include "base/Text.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using corvex::TextField;

constexpr double minReadableSize = 20;

bool isReadable(const TextField& field)
{
    const stage::TextLayout& layout = field.textLayout();
    return layout.fits && layout.size >= std::min(minReadableSize, field.fontSize());
}

} // namespace

std::string nameOrStandIn(const std::string& name)
{
    return name.empty() ? corvex::Localization::translate("REDOROV_NAMELESS") : name;
}

void showTypedText(TextField& field, const std::string& text, std::string_view ending)
{
    field.setText(text);
    const std::u32string letters = base::toUtf32(text);
    std::size_t fitting = isReadable(field) ? letters.size() : 0, tooMany = letters.size();
    while (fitting + 1 < tooMany) {
        const std::size_t middle = (fitting + tooMany) / 2;
        field.setText(base::concat({base::fromUtf32(letters.substr(0, middle)), ending}));
        (isReadable(field) ? fitting : tooMany) = middle;
    }
    if (fitting < letters.size())
        field.setText(base::concat({base::fromUtf32(letters.substr(0, fitting)), ending}));
}

} // namespace zezuvuro
