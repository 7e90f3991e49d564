#pragma once

#include "tests/support/gallery/Gallery.h"

/// One in each file of this folder.
namespace zezuvuro::tours {

Tour lessons();
Tour farm();
Tour building();
Tour locked();
Tour workers();
Tour growRoom();
Tour quests();
Tour rewards();
Tour store();
Tour friends();
Tour karma();
Tour settings();
Tour errors();

} // namespace zezuvuro::tours
