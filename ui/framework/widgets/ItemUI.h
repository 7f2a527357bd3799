#pragma once

#include "engine/registry/Value.h"
#include "foundation/Engine.h"

namespace Solvane {

/// The view of one item of a list.
template <class T>
class ItemUI : public Component {
public:
  static void Describe(Class<ItemUI>& c) {
    c.Name("Solvane.UI.ItemUI").template Extends<Component>();
    if constexpr (Describable<T>) c.template Property<&ItemUI::GetItem>("Item");
  }

  /// Stores the item and shows it.
  void Init(T value) {
    item = std::move(value);
    OnInit();
  }
  const T& GetItem() const { return item; }

protected:
  /// Fills the view from its item.
  virtual void OnInit() = 0;

  T item{};
};

}  // namespace Solvane
