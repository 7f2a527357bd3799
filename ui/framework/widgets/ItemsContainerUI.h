#pragma once

// An ordered list of item views below one node:
//
//   class RewardsList final : public ItemsContainerFromBlueprintUI<Reward, RewardUI> {
//   public:
//     static void Describe(Class<RewardsList>& c) {
//       c.Name("Game.UI.RewardsList").Extends<ItemsContainerFromBlueprintUI>();
//     }
//   };
//   rewardsList->ShowWithItems(rewards);

#include <algorithm>
#include <vector>

#include "engine/resources/Instantiate.h"
#include "ui/framework/widgets/ItemUI.h"

namespace Solvane {

/// The part of an item container that does not depend on the type of its items.
class ItemsContainerBase : public Component {
public:
  static void Describe(Class<ItemsContainerBase>& c);

  /// Activates or deactivates the container's own node.
  void Show() { GetNode().SetActive(true); }
  void Hide() { GetNode().SetActive(false); }

  /// The scale at which all items of a horizontal layout fit into its rectangle; at most 1.
  float GetFittingScale() const;

  void OnCreate() override { ClearAuthoredChildren(); }

  Ref<Transform> container;  // the views' parent: this node or one below it
  bool removeItemsOnDisable = true;
  bool setButtonsId = true;

protected:
  /// Puts a new view below the container, before another view or last.
  void PlaceView(Component& view, const Ref<Component>& before);
  /// Names the buttons of a view for scripts: "CardsList.Play3".
  void SetButtonIds(const Component& view, int index) const;
  /// Hides a view at once, so that it leaves the layout, and destroys it at the end of the frame.
  static void DestroyView(Component& view);

private:
  void ClearAuthoredChildren();

  bool cleared = false;
};

/// A list whose subclass makes and destroys the views.
template <class ItemT, class ItemUIT>
class ItemsContainerUI : public ItemsContainerBase {
public:
  static void Describe(Class<ItemsContainerUI>& c) {
    c.Name("Solvane.UI.ItemsContainerUI").template Extends<ItemsContainerBase>();
    c.template Property<&ItemsContainerUI::GetUIItems>("UIItems");
  }

  /// The views in display order.
  const std::vector<Ref<ItemUIT>>& GetUIItems() const { return uiItems; }
  /// The first view that shows an equal item, or none.
  Ref<ItemUIT> GetUIItem(const ItemT& item) const {
    for (const auto& view : uiItems)
      if (view && view->GetItem() == item) return view;
    return nullptr;
  }

  /// Shows the container and appends a view for an item.
  Ref<ItemUIT> AddItem(const ItemT& item) {
    Show();  // first, since waking may change the list
    return InsertItem(item, int(uiItems.size()));
  }
  /// Shows the container and inserts a view for an item at an index.
  Ref<ItemUIT> InsertItem(const ItemT& item, int index) {
    Show();
    if (index < 0 || index > int(uiItems.size())) throw IndexOutOfRangeException(index, uiItems.size());
    const Ref<ItemUIT> view = BuildUIForItem(item);
    PlaceView(*view, index < int(uiItems.size()) ? uiItems[index] : nullptr);
    uiItems.insert(uiItems.begin() + index, view);
    InitUIItem(*view, item, index);
    if (setButtonsId) SetButtonIds(*view, index);
    return view;
  }
  /// Shows the container and appends a view for each item.
  void AddItems(const std::vector<ItemT>& items) {
    Show();
    for (const ItemT& item : items) AddItem(item);
  }
  /// Replaces all views by those of these items.
  void ShowWithItems(const std::vector<ItemT>& items) {
    RemoveAllItems();
    AddItems(items);
  }

  /// Destroys the first view that shows an equal item, if there is one.
  void RemoveItem(const ItemT& item) {
    const Ref<ItemUIT> view = GetUIItem(item);
    if (!view) return;
    std::erase(uiItems, view);
    DestroyUIItem(*view);
  }
  /// Destroys all views, the last one first.
  void RemoveAllItems() {
    const auto views = std::exchange(uiItems, {});
    for (auto view = views.rbegin(); view != views.rend(); ++view)
      if (*view) DestroyUIItem(**view);
  }

  void OnDisable() override {
    if (removeItemsOnDisable) RemoveAllItems();
  }

protected:
  virtual void InitUIItem(ItemUIT& uiItem, const ItemT& item, int /*index*/) { uiItem.Init(item); }
  virtual Ref<ItemUIT> BuildUIForItem(const ItemT& item) = 0;
  virtual void DestroyUIItem(ItemUIT& uiItem) = 0;
  /// Sorts the list of views; their nodes stay where they are.
  void SortUIItems(auto less) { std::stable_sort(uiItems.begin(), uiItems.end(), less); }

private:
  std::vector<Ref<ItemUIT>> uiItems;
};

/// A list whose views are copies of one blueprint, which must not be a child of `container`.
template <class ItemT, class ItemUIT>
class ItemsContainerFromBlueprintUI : public ItemsContainerUI<ItemT, ItemUIT> {
public:
  static void Describe(Class<ItemsContainerFromBlueprintUI>& c) {
    c.Name("Solvane.UI.ItemsContainerFromBlueprintUI").template Extends<ItemsContainerUI<ItemT, ItemUIT>>();
    c.template Field<&ItemsContainerFromBlueprintUI::uiItemBlueprint>("uiItemBlueprint");
  }

  Ref<ItemUIT> uiItemBlueprint;

protected:
  Ref<ItemUIT> BuildUIForItem(const ItemT& /*item*/) override { return Instantiate(uiItemBlueprint); }
  void DestroyUIItem(ItemUIT& uiItem) override { ItemsContainerBase::DestroyView(uiItem); }
};

}  // namespace Solvane
