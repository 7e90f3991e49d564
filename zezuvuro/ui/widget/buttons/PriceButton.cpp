#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

void PriceButton::init()
{
    ZeZuvuroButton::init();
    if (!_caption)
        throw Error("The strips of a PriceButton must not have labels of their own.");
}

void PriceButton::setPrice(double price, std::string_view currency)
{
    _hasPrice = true;
    _caption->setWords(getText());
    _caption->setPrice(price, currency);
}

void PriceButton::setPrice(const PurchasableItemData& product)
{
    _hasPrice = true;
    _caption->setWords(getText());
    _caption->setPrice(product);
}

void PriceButton::clearPrice()
{
    _hasPrice = false;
    _caption->setWords("");
    _caption->setMark("");
    _caption->setText(getText());
}

void PriceButton::setTextString(const std::string& text)
{
    if (!_hasPrice)
        return ZeZuvuroButton::setTextString(text);
    ThreeSliceButton::setTextString(text);
    _caption->setWords(text);
}

} // namespace zezuvuro
