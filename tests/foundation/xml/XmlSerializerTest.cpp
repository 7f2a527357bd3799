/*
 * Fills records from XML text by the notes that their Describe methods attach to fields and
 * properties. Load reads a text into a Config, which reaches triggers, locks, nested locks and
 * states, so that one document exercises attributes, repeated elements, wrapped lists and a
 * derived type. ErrorOf does the same for texts that must fail and returns the message.
 */
#include <gtest/gtest.h>

#include "foundation/xml/XmlSerializer.h"

using namespace Solvane;
using namespace GantryEngine;

namespace {

// The shape of the trigger settings, and what else the notes can say.

struct State {
  static void Describe(Class<State>& c) {
    c.Field<&State::name>("GameStateName").With(XmlAttributeAttribute("state"));
  }
  std::string name;
};

// The virtual destructor makes the type polymorphic, which the dynamic_cast in the test relies on.
// Describe is defined further down because it names NestedLock, which derives from this type and
// so has to follow it.
struct Lock {
  virtual ~Lock() = default;
  static void Describe(Class<Lock>& c);

  int id = 0;
  std::vector<std::shared_ptr<Lock>> nested;
  std::vector<State> states;
};
struct NestedLock : Lock {
  static void Describe(Class<NestedLock>& c) {
    // Extending Lock brings its notes along, so a nested element can itself hold an id, states and
    // further nested elements.
    c.Extends<Lock>().Field<&NestedLock::operatorId>("OperatorId").With(XmlAttributeAttribute("type"));
  }
  std::string operatorId;
};
void Lock::Describe(Class<Lock>& c) {
  c.Field<&Lock::id>("Id").With(XmlAttributeAttribute("id"));
  // The list holds pointers to Lock, so the note names the type to create for each element.
  // Without it the operator would have no field to go to.
  c.Field<&Lock::nested>("Nested").With(XmlElementAttribute("nested", &TypeOf<NestedLock>));
  c.Field<&Lock::states>("States").With(XmlElementAttribute("gameState"));
}

class Trigger {
public:
  static void Describe(Class<Trigger>& c) {
    c.Property<&Trigger::GetLock, &Trigger::SetLock>("Lock").With(XmlElementAttribute("lock"));
    c.Field<&Trigger::name>("Name").With(XmlAttributeAttribute("name"));
    c.Field<&Trigger::priority>("Priority").With(XmlAttributeAttribute("priority"));
    c.Field<&Trigger::once>("OnlyOnce").With(XmlAttributeAttribute("onlyOnce"));
    // Gathers the attributes that no other note claims, in the order of the document.
    c.Field<&Trigger::others>("Others").With(XmlAnyAttributeAttribute());
    // The note on a private field has no effect: the value stays 0 and the attribute ends up among
    // the others.
    c.Field<&Trigger::hidden>("hidden").Private().With(XmlAttributeAttribute("hidden"));
  }
  std::shared_ptr<Lock> GetLock() const { return lock; }
  void SetLock(std::shared_ptr<Lock> value) { lock = std::move(value); }

  std::string name;
  Optional<int> priority;
  Optional<bool> once;
  std::vector<XmlAttribute> others;
  int hidden = 0;

private:
  std::shared_ptr<Lock> lock;
};

struct Config {
  static void Describe(Class<Config>& c) {
    c.Field<&Config::triggers>("TaskTriggers").With(XmlArrayAttribute("taskTriggers"));
    // Names the elements inside the list, as the note before it names the element around them.
    c.With(XmlArrayItemAttribute("taskTrigger"));
    c.Field<&Config::words>("Words").With(XmlElementAttribute("word"));
    c.Field<&Config::numbers>("Numbers").With(XmlElementAttribute("number"));
    // The last argument decides what a document without such elements leaves behind: with true the
    // list stays absent, while Numbers, which lacks it, becomes a present but empty list.
    c.Field<&Config::rest>("Rest").With(XmlElementAttribute("rest", nullptr, true));
    c.Field<&Config::steps>("Steps").With(XmlArrayAttribute("steps", nullptr, true));
    c.With(XmlArrayItemAttribute("step"));
    c.Field<&Config::version>("Version").With(XmlAttributeAttribute("version"));
  }
  std::vector<std::shared_ptr<Trigger>> triggers;
  std::vector<std::string> words;
  Optional<std::vector<int>> numbers, rest, steps;
  float version = 0;
};

std::shared_ptr<Config> Load(const std::string& text) {
  XmlReader reader(text);
  return XmlSerializer(TypeOf<Config>()).Deserialize(reader).Get<std::shared_ptr<Config>>();
}

// Gives an empty string when loading succeeds, so an expected message that does not come shows up
// as a difference.
std::string ErrorOf(const std::string& text) {
  try {
    Load(text);
  } catch (const std::exception& error) {
    return error.what();
  }
  return "";
}

TEST(XmlSerializer, FillsRecordsAsTheirNotesSay) {
  // The document mixes in what must be passed over: a trigger outside its list, an unknown element
  // whose inner word must not reach Words, an end tag of the wrong name, and text after the root.
  // The version stands on the list element and still fills the field of the record around it.
  const auto config = Load(R"(<?xml version="1.0"?>
<config>
  <taskTrigger name="outside its list"/>
  <skipped><skipped/><word>skipped</word></skipped>
  <taskTriggers version="2.5">
    <taskTrigger name="first" priority=" 7 " onlyOnce="TRUE" colour="red" hidden="5">
      <lock id="3">
        <nested type="or"><gameState state="Main"/><gameState state="Battle"/></nested>
        <nested id="4"><nested type="and"/></nested>
      </lock>
    </taskTrigger>
    <taskTrigger name="second"></wrong></taskTrigger>
  </taskTriggers>
  <word> one </word><word/>
</config> nothing is read here)");
  ASSERT_EQ(config->triggers.size(), 2);
  const Trigger& first = *config->triggers[0];
  EXPECT_EQ(first.name, "first");
  // Numbers and booleans are read without regard to blanks or case, whereas the words below keep
  // their blanks.
  EXPECT_EQ(first.priority, Just(7));
  EXPECT_EQ(first.once, Just(true));
  EXPECT_EQ(first.hidden, 0);
  ASSERT_EQ(first.others.size(), 2);
  EXPECT_EQ(first.others[0].localName + first.others[0].value, "colourred");
  const Lock& lock = *first.GetLock();
  EXPECT_EQ(lock.id, 3);
  ASSERT_EQ(lock.nested.size(), 2);
  // A cast to a reference throws when the object is of another type, so this line also checks
  // which type was created.
  EXPECT_EQ(dynamic_cast<NestedLock&>(*lock.nested[0]).operatorId, "or");
  EXPECT_EQ(lock.nested[0]->states[1].name, "Battle");
  EXPECT_EQ(dynamic_cast<NestedLock&>(*lock.nested[1]->nested[0]).operatorId, "and");

  EXPECT_EQ(config->triggers[1]->name, "second");
  EXPECT_FALSE(config->triggers[1]->priority.IsPresent());
  EXPECT_EQ(config->triggers[1]->GetLock(), nullptr);
  EXPECT_EQ(config->words, (std::vector<std::string>{" one ", ""}));
  EXPECT_EQ(config->version, 2.5F);
  EXPECT_TRUE(config->numbers.IsPresent());
  EXPECT_FALSE(config->rest.IsPresent() || config->steps.IsPresent());
  EXPECT_TRUE(Load("<config><steps/></config>")->steps.IsPresent()) << "An empty list is not a missing one";
}

// The getter returns a copy, so items added to its result would be lost unless the list goes back
// through the setter. The root is called lock here, which shows that its name is not compared with
// the type.
TEST(XmlSerializer, FillsALongListBehindAGetterThatCopies) {
  struct Copying {
    static void Describe(Class<Copying>& c) {
      c.Property<&Copying::GetStates, &Copying::SetStates>("States").With(XmlElementAttribute("gameState"));
    }
    std::vector<State> GetStates() const { return states; }
    void SetStates(std::vector<State> value) { states = std::move(value); }
    std::vector<State> states;
  };
  std::string text = "<lock>";
  for (int i = 0; i < 100; ++i) text += "<gameState state=\"" + std::to_string(i) + "\"/>";
  XmlReader reader(text + "</lock>");
  const auto states = XmlSerializer(TypeOf<Copying>()).Deserialize(reader).Get<Copying>().states;
  ASSERT_EQ(states.size(), 100);
  EXPECT_EQ(states.back().name, "99");
}

TEST(XmlSerializer, SaysWhatIsWrong) {
  std::string deep = "<config><taskTriggers><taskTrigger><lock>";
  // Far more levels than a recursive reader could take on the stack, so the limit has to act
  // early. Four outer tags take 41 columns and 61 nested ones take 488, which puts the error at
  // column 530, just behind the 65th open element.
  for (int i = 0; i < 200'000; ++i) deep += "<nested>";
  const std::pair<std::string, const char*> cases[] = {
      {"", "Serialize error, an entity element was espected.."},
      {"<config><word>", "Serialize error, reach EOF before ending element 'word' at line (1:15)."},
      {"<config><skipped></config>",
       "Serialize error, reach EOF before ending element 'config' at line (1:27)."},
      {"<config version=\"x\"/>", "'x' can't be read as float"},
      {deep, "Parse error at (1,530): elements are nested more than 64 deep."},
  };
  // The deep text is over a million characters long, so a failure prints its start.
  for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error) << text.substr(0, 80);
}

}  // namespace
