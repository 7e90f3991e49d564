#include "corvex/CorvexProperties.h"

#include "base/Convert.h"
#include "base/Error.h"

#include <algorithm>
#include <limits>

namespace corvex {

CorvexProperties::CorvexProperties(bool onMobile, std::string_view manufacturer)
    : isMobile(onMobile)
    , gpuMultitouchEnabled(onMobile)
    , gpuHandleLostContext(manufacturer.find("iOS") == manufacturer.npos)
    , _scaleFactor(std::numeric_limits<double>::quiet_NaN())
{
}

void CorvexProperties::addContentScale(double factor, double maxSize, std::string path, std::string quality)
{
    auto place = std::find_if(_contentScales.begin(), _contentScales.end(),
        [maxSize](const ContentScale& scale) { return scale.maxSize < maxSize; });
    _contentScales.insert(place, {factor, maxSize, std::move(path), std::move(quality)});
}

void CorvexProperties::updateContentScale()
{
    if (_keepsContentScale)
        return;
    const ContentScale& scale = chooseContentScale();
    _scaleFactor = scale.factor;
    _assetPlatformPath = scale.path;
    _contentQuality = scale.quality;
}

const CorvexProperties::ContentScale& CorvexProperties::chooseContentScale() const
{
    if (_contentScales.empty())
        throw Error("There is no content scale listed!  Please call addContentScale before setting the stage width and "
                    "height");
    if (std::string quality = toText(gameSettings["contentQuality"]); !quality.empty())
        for (const ContentScale& scale : _contentScales)
            if (scale.quality == quality)
                return scale;

    const ContentScale* smallest = &_contentScales.front();
    for (const ContentScale& scale : _contentScales)
        if (_viewportShortSide <= scale.maxSize)
            smallest = &scale;
    return *smallest;
}

void CorvexProperties::setStageSize(int width, int height, double viewportWidth, double viewportHeight)
{
    _stageWidth = width;
    _stageHeight = height;
    _viewportShortSide = std::min(viewportWidth, viewportHeight);
}

} // namespace corvex
