#include "corvex/puppeteer/SharedMatrix.h"

#include <unordered_map>

namespace corvex {

/// All that are in use. It does not keep them: each leaves it when it ends.
class SharedMatrix::Table final : public Object {
public:
    static constexpr Life life = Life::process;

    struct Hash {
        std::size_t operator()(const stage::Matrix& key) const
        {
            std::size_t hash = 17;
            for (const double value : {key.a, key.b, key.c, key.d, key.tx, key.ty})
                hash = (hash ^ std::hash<double>()(value)) * 0x9E3779B97F4A7C15;
            return hash;
        }
    };
    std::unordered_map<stage::Matrix, SharedMatrix*, Hash> matrices;
};

Ref<const SharedMatrix> SharedMatrix::of(const stage::Matrix& matrix)
{
    const Ref<Table> table = Runtime::current().service<Table>();
    if (const auto known = table->matrices.find(matrix); known != table->matrices.end())
        return known->second;
    Ref<SharedMatrix> added = make<SharedMatrix>(matrix, table);
    table->matrices.emplace(matrix, added.get());
    return added;
}

SharedMatrix::~SharedMatrix()
{
    _table->matrices.erase(matrix);
}

} // namespace corvex
