/*
 * Exercises Event while its list of handlers changes under it: handlers add, remove and destroy
 * listeners, end each other's subscriptions and free the event itself from inside a call. Most
 * handlers append to the shared string `heard`, which Raise empties before the event and returns
 * after it, so an expectation shows the calls of one raise in their order. Lifetime is tested for
 * three kinds of handler: methods, lambdas with an owner, and subscriptions.
 */
#include <memory>
#include <string>

#include "engine/scene/Event.h"
#include "engine/scene/Host.h"

using namespace GantryEngine;

namespace {

using Shout = Event<const std::string&>;

std::string heard;
std::function<void()> meanwhile;

class Listener : public Component {
public:
  void OnShout(const std::string& text) {
    heard += GetNode().GetName() + text;
    // Emptied before it runs, so the action happens in the first listener's call and not again in
    // the second's.
    if (const auto action = std::exchange(meanwhile, nullptr)) action();
  }
};

std::string Raise(const Shout& event) {
  heard.clear();
  event.Raise("! ");
  return heard;
}

TEST(Event, CallsACopyOfItsListInTheOrderOfAdding) {
  Host host;
  Shout event;
  const auto a = SceneNode::Create("a")->AddComponent<Listener>();
  const auto b = SceneNode::Create("b")->AddComponent<Listener>();
  const auto add = [&](const Ref<Listener>& target) { event.Add(target.Get(), &Listener::OnShout); };
  const auto remove = [&](const Ref<Listener>& target) { event.Remove(target.Get(), &Listener::OnShout); };
  for (const auto& target : {a, b, a}) add(target);
  remove(a);  // of two equal ones the last
  EXPECT_EQ(Raise(event), "a! b! ");

  // Runs within a's call. b is still heard in this raise, which works on the list as it was; the
  // next one finds only the newly added a.
  meanwhile = [&] { remove(a), remove(b), add(a); };
  EXPECT_EQ(Raise(event), "a! b! ");
  EXPECT_EQ(Raise(event), "a! ");

  add(b);
  // A copied list does not keep b callable: destroyed in a's call, it is skipped.
  meanwhile = [&] { DestroyNow(b); };
  EXPECT_EQ(Raise(event), "a! ");
}

TEST(Event, SubscriptionsEndWithTheirObject) {
  auto event = std::make_unique<Shout>();
  auto second = std::make_unique<Subscription>();
  std::string calls;
  Subscription first = event->Subscribe([&](auto&&...) {
    calls += "first ";
    // Ends the second subscription before its turn, so "second " is missing from the calls
    // although the raise had begun.
    second.reset();
  });
  *second = event->Subscribe([&](auto&&...) { calls += "second "; });
  Subscription last = event->Subscribe([&](auto&&...) {
    calls += "last ";
    // Frees the event in the midst of its own Raise, which has to return without touching it
    // again.
    event.reset();
  });
  event->Raise("");
  EXPECT_EQ(calls, "first last ");
  EXPECT_EQ(event, nullptr);
}

TEST(Event, LambdasEndWithTheirOwnerOrWithClear) {
  Host host;
  Shout event;
  const auto owner = SceneNode::Create("a")->AddComponent<Listener>();
  const auto other = SceneNode::Create("b");
  event.Add(owner.Get(), [](const std::string& text) { heard += "first" + text; });
  event.Add(other.Get(), [](auto&&...) { heard += "second"; });
  EXPECT_EQ(Raise(event), "first! second");
  DestroyNow(owner);
  EXPECT_EQ(Raise(event), "second");

  const Subscription subscription = event.Subscribe([](auto&&...) { heard += "third"; });
  event.Clear();
  EXPECT_EQ(Raise(event), "");
}

}  // namespace
