#pragma once

#include <concepts>
#include <map>
#include <memory>
#include <typeindex>

#include "base/Exceptions.h"

namespace Solvane {

/// A stateless converter from one kind of value to another.
class IMapper {
public:
  virtual ~IMapper() = default;
};

/// One shared mapper of each class, made when it is first asked for.
class MapperFactory {
public:
  template <std::derived_from<IMapper> T>
  static std::shared_ptr<T> Get() {
    auto& mapper = mappers[typeid(T)];
    if (mapper == nullptr) mapper = std::make_shared<T>();
    return std::static_pointer_cast<T>(mapper);
  }
  /// Installs this mapper for T, and for its own class.
  template <std::derived_from<IMapper> T>
  static void Override(std::shared_ptr<T> mapper) {
    if (mapper == nullptr) throw ArgumentException("There is no mapper", "value");
    const IMapper& own = *mapper;
    mappers[typeid(own)] = mapper;
    mappers[typeid(T)] = std::move(mapper);
  }
  static void Clear() { mappers.clear(); }

private:
  inline static std::map<std::type_index, std::shared_ptr<IMapper>> mappers;
};

}  // namespace Solvane
