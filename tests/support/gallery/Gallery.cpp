#include "tests/support/gallery/Gallery.h"

#include "tests/support/gallery/tours.h"

namespace zezuvuro {

std::vector<Tour> allTours()
{
    using namespace tours;
    return {lessons(), farm(), building(), locked(), workers(), growRoom(), quests(), rewards(), store(), friends(),
        karma(), settings(), errors()};
}

} // namespace zezuvuro
