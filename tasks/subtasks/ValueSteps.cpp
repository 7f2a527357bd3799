// Steps that compute, compare and build values.

#include "engine/registry/Format.h"
#include "engine/scene/Log.h"
#include "foundation/reflection/ReflectionHelper.h"
#include "tasks/runtime/SubTask.h"
#include "tasks/runtime/TaskUtils.h"
#include "tasks/subtasks/GeneralSteps.h"

namespace Solvane {

namespace {

// Converts both integers to float before the arithmetic, so 7 divided by 2 gives 3.5 and not 3.
void Calc(SubTask& step) {
  const auto op = step.TryGetParameterValue<std::string>("op", "add");
  const auto a = static_cast<float>(step.TryGetParameterValue<int>("a"));
  const auto b = static_cast<float>(step.TryGetParameterValue<int>("b"));
  // The sum stands unless a test below replaces it, so an op that matches none of them also adds.
  float result = a + b;
  if (op == "subtract") result = a - b;
  if (op == "multiply") result = a * b;
  // A zero divisor is logged and gives 0, where the float division would give infinity, or NaN for
  // 0 / 0.
  if (op == "divide") {
    if (b == 0) GetLog().Error("Dividing by zero");
    result = b == 0 ? 0 : a / b;
  }
  step.TrySetParameterValue("result", result);
}

void CompareIntegers(SubTask& step) {
  const int a = step.GetParameterValue<int>("intA");
  step.SetParameterValue("result", a == step.GetParameterValue<int>("intB"));
}

void CompareObjects(SubTask& step) {
  const auto a = step.TryGetParameterValue<Value>("objectA");
  step.SetParameterValue("result", a.SameObject(step.TryGetParameterValue<Value>("objectB")));
}

void ConcatStrings(SubTask& step) {
  const auto prefix = step.GetParameterValue<std::string>("prefix");
  step.TrySetParameterValue("result", prefix + step.GetParameterValue<std::string>("suffix"));
}

void CreateDictionary(SubTask& step) {
  NamedValues dictionary;
  // Each entry of keys is itself the name of a parameter of this step: if it lists hp and mp, the
  // dictionary holds the values of those two parameters under the same names.
  for (const std::string& key : TaskUtils::SplitNames(step.GetParameterValue<std::string>("keys")))
    dictionary[key] = step.GetParameterValue(key);
  step.SetParameterValue("output", dictionary);
}

void FormatStrings(SubTask& step) {
  const auto format = step.GetParameterValue<std::string>("format");
  const auto replace = step.TryGetParameterValue<Value>("replace");
  // Where GetItems finds no list, the value itself becomes the single argument, so one replacement
  // need not be wrapped in a list.
  step.TrySetParameterValue("result",
                            Format(format, TaskUtils::GetItems(replace).value_or(std::vector{replace})));
}

void GetChild(SubTask& step) {
  const auto target = step.GetParameterValue<Ref<Transform>>("target");
  const auto name = step.GetParameterValue<std::string>("propertyName");
  Transform* child = target->Find(name);
  if (child == nullptr)
    throw NullReferenceException("There is no property with the name [" + name + "] for [" +
                                 target->ToString() + "]");
  step.SetParameterValue("output", child);
}

void GetMember(SubTask& step) {
  const auto target = step.TryGetParameterValue<Value>("target");
  // A dead target ends the step without an error and leaves output unwritten, while a name that
  // yields nothing on a live target throws.
  if (!target.Alive()) return;
  const auto name = step.GetParameterValue<std::string>("propertyName");
  const Value value = ReflectionHelper::GetProperty(target, name);
  if (!value.HasValue())
    throw NullReferenceException("There is no property with the name [" + name + "] for [" +
                                 target.ToString() + "] on Task [" + step.GetOwnerText() + "]");
  step.SetParameterValue("output", value);
}

void SetMember(SubTask& step) {
  const auto target = step.TryGetParameterValue<Value>("target");
  if (!target.Alive()) return;
  const auto name = step.GetParameterValue<std::string>("propertyName");
  ReflectionHelper::SetProperty(target, name, step.GetParameterValue("value"));
}

/// A destroyed object does not count as null.
void IsNull(SubTask& step) {
  // Tests HasValue where GetMember and SetMember test Alive, so a destroyed target gives false
  // here although those steps do nothing with it.
  step.SetParameterValue("result", !step.TryGetParameterValue<Value>("target").HasValue());
}

// The marks must match the functions: a name with ! goes through GetParameterValue or
// SetParameterValue, one without it through the Try variants. The * stands in the row whose step
// reads parameters that its keys name.
constexpr StepRow VALUE_STEPS[] = {
    {"CalcSubTask", "op a b result", Calc, StepRow::Next::InNextFrame},
    {"CompareIntegersSubTask", "intA! intB! result!", CompareIntegers},
    {"CompareObjectsSubTask", "objectA objectB result!", CompareObjects},
    {"ConcatStringsSubTask", "prefix! suffix! result", ConcatStrings},
    {"CreateDictionarySubTask", "keys! output! *", CreateDictionary},
    {"FormatStringsSubTask", "format! replace result", FormatStrings},
    {"GetChildSubTask", "target! propertyName! output!", GetChild},
    {"GetValueSubTask", "target propertyName! output!", GetMember},
    {"IsNullSubTask", "target result!", IsNull},
    {"SetValueSubTask", "target propertyName! value!", SetMember},
};

}  // namespace

void AddValueSteps() { AddSteps("Solvane.Tasks.Subtasks.Misc", VALUE_STEPS); }

}  // namespace Solvane
