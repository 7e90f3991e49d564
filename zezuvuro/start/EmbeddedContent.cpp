#include "zezuvuro/start/EmbeddedContent.h"

#include "base/Json.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/data/LayoutData.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/utils/Localization.h"
#include "device/Device.h"
#include "device/Image.h"
#include "stage/text/BitmapFont.h"
#include "stage/TextureAtlas.h"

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
    Localization::setDeviceLocale(Runtime::current().device().system->language());

    const std::string atlas = "embedded/start";
    const std::string description = read(atlas + ".xml");
    const Ref<Texture> texture = addPicture(atlas, description);
    AssetManager::instance()->addTextureAtlas("embededAssets", make<TextureAtlas>(texture, description));
    AssetManager::instance()->getAssetReference("embededAssets");
    addFont("start_font");
    addFont("start_plain");

    data->addStaticData(parseJson(read("embedded/start.layout")), {{"", staticDataClass<LayoutData>}});
}

} // namespace zezuvuro
