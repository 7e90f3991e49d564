#include "zezuvuro/start/EmbeddedContent.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/Corvex.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "device/Image.h"
#include "stage/text/BitmapFont.h"
#include "stage/TextureAtlas.h"
#include "zezuvuro/core/backend/CachedGameSettings.h"

namespace zezuvuro {

using namespace corvex;
using namespace stage;

namespace {

std::string read(const std::string& file)
{
    return Runtime::current().device().resources->read(file);
}

/// Files the picture and its description under the names by which layouts ask for them, held for good.
Ref<Texture> addPicture(const std::string& name, const std::string& description)
{
    const Ref<AssetManager> assets = AssetManager::instance();
    const auto decode = [name] { return device::decodeImage(read(name + ".png"), name); };
    auto texture = make<Texture>(decode());
    texture->setSource(decode);
    assets->addAsset(name + ".png", texture);
    assets->addAsset(name + ".xml", make<XmlFile>(description));
    assets->getAssetReference(name + ".png");
    assets->getAssetReference(name + ".xml");
    return texture;
}

void addAtlas(const std::string& file, const std::string& name)
{
    const std::string description = read(file + ".xml");
    AssetManager::instance()->addTextureAtlas(name, make<TextureAtlas>(addPicture(file, description), description));
    AssetManager::instance()->getAssetReference(name);
}

void addFont(const std::string& name)
{
    const std::string file = "embedded/" + name;
    const std::string description = read(file + ".xml");
    const auto font = make<BitmapFont>(addPicture(file, description), description);
    FontRegistry::instance()->registerBitmapFont(font, name);
}

} // namespace

void EmbeddedContent::install()
{
    const Ref<StaticDataManager> data = StaticDataManager::instance();
    const auto texts = make<EmbededLocalizationData>("embededLocalization", parseJson(read("embedded/texts.json")));
    data->addParsedStaticData(texts);
    Localization::setEmbededDictionary(texts);
    const Value kept = CachedGameSettings::read();
    const std::string chosen = textOr(kept, kept.has("chosenLanguage") ? "chosenLanguage" : "language", "");
    Localization::setDeviceLocale(chosen.empty() ? Runtime::current().device().system->language() : chosen);
    Corvex::properties().language = Localization::getDeviceLocale(); // Until the settings come.

    addAtlas("embedded/start", "embededAssets");
    addAtlas("embedded/dialogs", "embededDialogAssets");
    addFont("start_font");
    addFont("start_plain");

    std::vector<const char*> files{"embedded/start.layout", "embedded/dialogs.layout"};
    if (Corvex::platformProperties().isDevelopment())
        files.push_back("embedded/cheats.layout");
    for (const char* layouts : files)
        data->addStaticData(parseJson(read(layouts)), {{"", staticDataClass<LayoutData>}});
}

} // namespace zezuvuro
