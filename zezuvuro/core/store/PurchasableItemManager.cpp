#include "zezuvuro/core/store/PurchasableItemManager.h"

#include "corvex/purchases/CorvexPurchaseManager.h"
#include "corvex/purchases/PurchaseEvents.h"
#include "device/Device.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"

namespace zezuvuro {

namespace {

constexpr double longestWaitForPricesMillis = 10'000;

} // namespace

const std::string& PurchasableItemData::productId() const
{
    Ref<PurchasableHardCurrencyData> data = as<PurchasableHardCurrencyData>(clientData);
    return data ? data->productId : getKey();
}

double PurchasableItemData::price() const
{
    const auto soft = as<PurchasableSoftCurrencyData>(clientData);
    return vendorData ? vendorData->price() : soft ? soft->cost : 0;
}

std::string PurchasableItemData::currency() const
{
    const auto soft = as<PurchasableSoftCurrencyData>(clientData);
    return vendorData ? vendorData->currencyCode() : soft ? soft->currency : "";
}

std::vector<Ref<AwardData>> PurchasableItemData::goods() const
{
    std::vector<Ref<AwardData>> contents = clientData->contents();
    if (contents.empty() && !clientData->itemId.empty())
        contents.push_back(
            make<AwardData>(Value::record({{"item", clientData->itemId}, {"quantity", clientData->quantity}})));
    return contents;
}

std::optional<std::string> PurchasableItemData::chestId() const
{
    if (clientData->category == "gachaChest")
        return clientData->itemId;
    const std::vector<Ref<AwardData>> contents = clientData->contents();
    return contents.size() == 1 && contents.front()->type() == "gachaChest" ? std::optional(contents.front()->item)
                                                                            : std::nullopt;
}

// The catalogue

Ref<PurchasableItemData> PurchasableItemManager::makeItem(const Ref<PurchasableData>& data) const
{
    const Ref<PurchasableHardCurrencyData> sold = as<PurchasableHardCurrencyData>(data);
    const auto vendorData = sold ? _vendorData.find(sold->productId) : _vendorData.end();
    return make<PurchasableItemData>(data, vendorData != _vendorData.end() ? vendorData->second : nullptr);
}

template <class Data>
void PurchasableItemManager::addItems(std::vector<Ref<PurchasableItemData>>& items, std::string_view category) const
{
    for (const Ref<Data>& data : allDefinitions<Data>())
        if (data->category == category)
            items.push_back(makeItem(data));
}

std::vector<Ref<PurchasableItemData>> PurchasableItemManager::getCategoryItems(std::string_view category) const
{
    std::vector<Ref<PurchasableItemData>> items;
    addItems<PurchasableHardCurrencyData>(items, category);
    addItems<PurchasableSoftCurrencyData>(items, category);
    return items;
}

Ref<PurchasableItemData> PurchasableItemManager::getItemByProductID(std::string_view productId) const
{
    for (const Ref<PurchasableHardCurrencyData>& data : allDefinitions<PurchasableHardCurrencyData>())
        if (data->productId == productId)
            return makeItem(data);
    return nullptr;
}

Ref<PurchasableItemData> PurchasableItemManager::getItemByProductKey(std::string_view productKey) const
{
    Ref<PurchasableData> data = findDefinition<PurchasableHardCurrencyData>(productKey);
    if (!data)
        data = findDefinition<PurchasableSoftCurrencyData>(productKey);
    return data ? makeItem(data) : nullptr;
}

Ref<PurchasableItemData> PurchasableItemManager::getStarterPack() const
{
    const std::vector<Ref<PurchasableItemData>> packs = getCategoryItems("starterPack");
    return packs.empty() ? nullptr : packs.front();
}

bool PurchasableItemManager::isStarterPackBought() const
{
    return CoreEngine::playerInfo()->getPurchaseCountForCategory("starterPack") > 0;
}

Ref<PurchasableItemData> PurchasableItemManager::getGoldenPot(int plotIndex) const
{
    return getItemByProductKey(plotIndex == 0 ? "plantpot.gold" : concat({"plantpot.gold.", plotIndex}));
}

bool PurchasableItemManager::isGoldenPotBought(int plotIndex) const
{
    return CoreEngine::playerInfo()->getPurchaseCountForCategory("goldenPot") > plotIndex;
}

// Prices

Ref<IPurchaseManager> PurchasableItemManager::corvexPurchaser() const
{
    return CorvexPurchaseManager::instance();
}

bool PurchasableItemManager::sellsForRealMoney() const
{
    return corvexPurchaser()->initErrorCode() == IabConstants::PURCHASE_NO_ERROR;
}

void PurchasableItemManager::listenToPurchaser()
{
    if (_purchaser == corvexPurchaser())
        return;
    _purchaser = corvexPurchaser();
    _vendorData.clear();
    _isLoadComplete = false;
    if (_loading)
        _loading->dispose();

    _purchaser->setMakeVerifyRequestFunction(method<&PurchasableItemManager::makeVerifyRequest>(this));
    const auto onFailure = [this] { endLoad("The platform's store cannot be used."); };
    const EventListener endWithFailure(this, onFailure);
    _purchaser->listen(
        CorvexPurchaseEvent::PURCHASES_INIT_SUCCESS, method<&PurchasableItemManager::requestPrices>(this));
    _purchaser->listen(CorvexPurchaseEvent::PURCHASES_INIT_FAILED, endWithFailure);
    _purchaser->listen(
        CorvexPurchaseEvent::PRODUCT_INFO_LOADED, method<&PurchasableItemManager::onProductsLoaded>(this));
    _purchaser->listen(CorvexPurchaseEvent::PRODUCT_INFO_LOAD_FAILED, endWithFailure);
    _purchaser->listen(CorvexPurchaseEvent::PRODUCT_INFO_INVALID, endWithFailure);
    _purchaser->listen(CorvexPurchaseEvent::PURCHASE_SUCCESS, method<&PurchasableItemManager::onPaid>(this));
    _purchaser->listen(CorvexPurchaseEvent::VERIFY_FINISHED, method<&PurchasableItemManager::onPaid>(this));
    _purchaser->listen(PurchasesErrorEvent::ERROR, method<&PurchasableItemManager::onPurchaserError>(this));
}

bool PurchasableItemManager::hasAllPrices() const
{
    return std::ranges::all_of(allDefinitions<PurchasableHardCurrencyData>(),
        [this](const Ref<PurchasableHardCurrencyData>& data) { return _vendorData.contains(data->productId); });
}

void PurchasableItemManager::loadItems()
{
    listenToPurchaser();
    if (_loading && _loading->isRunning())
        return; // Its end is this caller's, too.
    device::Device& device = Runtime::current().device();
    if (hasAllPrices())
        return endLoad();
    if (!device.network->isReachable())
        return endLoad("There is no network.");
    _loading = own(device.timers->after(
        longestWaitForPricesMillis, {this, [this] { endLoad("The platform's store does not answer."); }}));
    if (_purchaser->initErrorCode() == IabConstants::PURCHASE_NO_ERROR)
        requestPrices();
    else
        _purchaser->start();
}

void PurchasableItemManager::requestPrices()
{
    std::vector<std::string> ids;
    for (const Ref<PurchasableHardCurrencyData>& data : allDefinitions<PurchasableHardCurrencyData>())
        ids.push_back(data->productId);
    _purchaser->loadProductInfo(ids); // The purchaser keeps the prices that it has: orders need them meanwhile.
}

void PurchasableItemManager::onProductsLoaded(Event& event)
{
    for (const Value& item : event.data().items()) {
        const Ref<ProductData> product = item.as<ProductData>();
        if (product->price() > 0 || !product->priceString().empty())
            _vendorData[product->productId()] = product;
    }
    if (_loading && _loading->isRunning())
        endLoad();
}

void PurchasableItemManager::endLoad(std::string failure)
{
    if (_loading)
        _loading->dispose();
    _isLoadComplete = true;
    StorePurchasableEvent event(storeInitComplete, std::move(failure));
    dispatch(event);
}

} // namespace zezuvuro
