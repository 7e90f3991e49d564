#pragma once

#include "corvex/core/Runtime.h"
#include "stage/Geometry.h"

namespace corvex {

/// The place of a part in a keyframe. Most parts rest most of the time, so equal ones are one object for as long as
/// a keyframe has it.
class SharedMatrix final : public Object {
public:
    static Ref<const SharedMatrix> of(const stage::Matrix& matrix);
    ~SharedMatrix() override;

    const stage::Matrix matrix;

private:
    class Table;
    template <class T, class... Args> friend Ref<T> base::make(Args&&... args);
    SharedMatrix(const stage::Matrix& m, const Ref<Table>& table) : matrix(m), _table(table) {}

    Ref<Table> _table;
};

} // namespace corvex
