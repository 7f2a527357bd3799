#pragma once

// The errors that every area raises and catches. A message says what went wrong in full; the classes that
// carry more than a message name it in their constructor.

#include <cstddef>
#include <stdexcept>
#include <string>

namespace Solvane {

class Exception : public std::runtime_error {
public:
  using std::runtime_error::runtime_error;
};

/// An operation was called in a state that does not allow it.
class InvalidOperationException : public Exception {
public:
  using Exception::Exception;
};

/// An object is not of the type that was asked for.
class InvalidCastException : public Exception {
public:
  using Exception::Exception;
};

class ArgumentException : public Exception {
public:
  explicit ArgumentException(const std::string& message, std::string parameterName = "")
      : Exception(message), parameter(std::move(parameterName)) {}

  /// The parameter's name, empty when the message says enough.
  const std::string& GetParameter() const { return parameter; }

private:
  std::string parameter;
};

class ArgumentOutOfRangeException : public ArgumentException {
public:
  ArgumentOutOfRangeException(const std::string& message, std::string parameterName, std::string value)
      : ArgumentException(message, std::move(parameterName)), actualValue(std::move(value)) {}

  const std::string& GetActualValue() const { return actualValue; }

private:
  std::string actualValue;
};

class KeyNotFoundException : public Exception {
public:
  explicit KeyNotFoundException(const std::string& key) : Exception("Key not found: " + key) {}
};

class DuplicateKeyException : public ArgumentException {
public:
  explicit DuplicateKeyException(const std::string& key) : ArgumentException("Key already exists: " + key) {}
};

class IndexOutOfRangeException : public Exception {
public:
  IndexOutOfRangeException(std::ptrdiff_t index, std::size_t count)
      : Exception("Index " + std::to_string(index) + " is outside a list of " + std::to_string(count)) {}
};

/// A text cannot be read as what it should be.
class FormatException : public Exception {
public:
  using Exception::Exception;
};

class OverflowException : public Exception {
public:
  using Exception::Exception;
};

/// A reference that is none, or whose target is gone, was used.
class NullReferenceException : public Exception {
public:
  using Exception::Exception;
};

}  // namespace Solvane
