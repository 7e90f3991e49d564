#include "zezuvuro/ui/widget/fitInBox.h"

#include <algorithm>

namespace zezuvuro {

void fitInBox(const base::Ref<stage::DisplayObject>& object, const stage::Rectangle& box, double maxScale)
{
    const stage::Rectangle content = object->getBounds(object);
    if (content.isEmpty())
        return;
    const double scale = std::min({box.width / content.width, box.height / content.height, maxScale});
    object->setScale(scale);
    object->setX(box.center().x - (content.center().x - object->pivotX()) * scale);
    object->setY(box.center().y - (content.center().y - object->pivotY()) * scale);
}

} // namespace zezuvuro
