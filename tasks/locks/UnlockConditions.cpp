/*
 * Defines two kinds of unlock condition, one on the device and one on how often a task trigger has
 * completed, and the record that reads them from XML. The Describe methods bind fields to
 * attributes and elements. Constructing a MultipleUnlockDto registers both checkers with the
 * LockService, which later picks one by the definition's name. That name is also the XML element's
 * name, so one NAME constant ties reading and checking together.
 */
#include "tasks/locks/UnlockConditions.h"

#include "engine/device/Device.h"
#include "foundation/xml/XmlSerializer.h"
#include "tasks/triggers/TaskTriggersService.h"

namespace Solvane {

namespace {

std::string TextOrEmpty(const Optional<int>& number) { return Value(number).ToString(); }

}  // namespace

void DeviceUnlockDefinition::Describe(Class<DeviceUnlockDefinition>& c) {
  using Self = DeviceUnlockDefinition;
  c.Name("Solvane.Locks.Definitions.DeviceUnlockDefinition");
  // The first string names the field, the second the XML attribute: systemMemory="512" sets a
  // minimum of 512, and a missing attribute leaves the Optional without a value.
  c.Field<&Self::systemMemory>("SystemMemory").With(XmlAttributeAttribute("systemMemory"));
  c.Field<&Self::graphicsMemory>("GraphicsMemory").With(XmlAttributeAttribute("graphicsMemory"));
  c.Field<&Self::maxTextureSize>("MaxTextureSize").With(XmlAttributeAttribute("maxTextureSize"));
  c.Field<&Self::processorCount>("ProcessorCount").With(XmlAttributeAttribute("processorCount"));
  c.Field<&Self::processorFrequency>("ProcessorFrequency").With(XmlAttributeAttribute("processorFrequency"));
}

std::string DeviceUnlockDefinition::GetParamsStr() const {
  return "SystemMemory " + TextOrEmpty(systemMemory) + " - GraphicsMemory " + TextOrEmpty(graphicsMemory) +
         " - MaxTextureSize " + TextOrEmpty(maxTextureSize) + " - ProcessorCount " +
         TextOrEmpty(processorCount) + " - ProcessorFrequency " + TextOrEmpty(processorFrequency);
}

bool DeviceUnlockChecker::CheckCondition(const DeviceUnlockDefinition& definition,
                                         const IOperationContext*) const {
  const auto meets = [](int actual, const Optional<int>& minimum) {
    // A missing minimum is replaced by the actual value, which makes the comparison true. With a
    // minimum of 2048, an actual 2048 passes and 1024 fails.
    return actual >= minimum.ValueOr(actual);
  };
  const DeviceFacts& device = GetDevice().facts;
  return meets(device.systemMemory, definition.systemMemory) &&
         meets(device.graphicsMemory, definition.graphicsMemory) &&
         meets(device.maxTextureSize, definition.maxTextureSize) &&
         meets(device.processorCount, definition.processorCount) &&
         meets(device.processorFrequency, definition.processorFrequency);
}

void TaskTriggerIdUnlockDefinition::Describe(Class<TaskTriggerIdUnlockDefinition>& c) {
  using Self = TaskTriggerIdUnlockDefinition;
  c.Name("Solvane.Locks.Definitions.TaskTriggerIdUnlockDefinition");
  // The attributes are shorter than the field names: id="intro" equals="1" asks for exactly one
  // completed run of the trigger intro.
  c.Field<&Self::taskTriggerId>("TaskTriggerId").With(XmlAttributeAttribute("id"));
  c.Field<&Self::isEquals>("IsEquals").With(XmlAttributeAttribute("equals"));
}

std::string TaskTriggerIdUnlockDefinition::GetParamsStr() const {
  return "TaskTriggerId " + taskTriggerId + " - IsEquals " + TextOrEmpty(isEquals);
}

bool TaskTriggerIdUnlockChecker::CheckCondition(const TaskTriggerIdUnlockDefinition& definition,
                                                const IOperationContext*) const {
  const int runs = TaskTriggersService::Instance().GetTaskTriggersTimesCompleted(definition.taskTriggerId);
  // Without a count, runs is compared with itself and the condition holds. With a count of 2,
  // three runs fail as one does; a count of 0 holds only before the first completion.
  return runs == definition.isEquals.ValueOr(runs);
}

// Each new record offers fresh checkers again. AddChecker keeps those already registered, so the
// repetition changes nothing.
MultipleUnlockDto::MultipleUnlockDto(int referredId) : idRef(referredId) {
  LockService::Instance().AddCheckers(
      {{DeviceUnlockDefinition::NAME, std::make_shared<DeviceUnlockChecker>()},
       {TaskTriggerIdUnlockDefinition::NAME, std::make_shared<TaskTriggerIdUnlockChecker>()}});
}

void MultipleUnlockDto::Describe(Class<MultipleUnlockDto>& c) {
  using Self = MultipleUnlockDto;
  c.Name("Solvane.Locks.Settings.Parsers.Dtos.MultipleUnlockDto");
  c.Field<&Self::deviceUnlockConditions>("DeviceUnlockConditions")
      .With(XmlElementAttribute(DeviceUnlockDefinition::NAME));
  c.Field<&Self::taskTriggerIDUnlockConditions>("TaskTriggerIDUnlockConditions")
      .With(XmlElementAttribute(TaskTriggerIdUnlockDefinition::NAME));
  c.Field<&Self::id>("Id").With(XmlAttributeAttribute("id"));
  c.Field<&Self::idRef>("IdRef").With(XmlAttributeAttribute("id-ref"));
}

// The pointers lead into this record's own vectors, so they are valid only while the record lives
// and its lists stay unchanged. For a file with trigger A, device B and trigger C the order is B,
// A, C.
MultipleUnlockDto::Records MultipleUnlockDto::GetUnlockDefinitionsDtos() const {
  return Join({}, deviceUnlockConditions, taskTriggerIDUnlockConditions);
}

}  // namespace Solvane
