// Settings that a printer cannot take: they come from the presets of another one, or from a host.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

/// The setting names an option that its control lacks. Not so for a custom size, or where the options change
/// with another setting or with the job, so that the value may be one that is yet to come.
bool IsMissingOption(const QZControlInfo& model, const KeyValue& setting);
/// The options are names on the server, of color profiles, curves and the like. Jobs, tickets and presets go
/// on naming one that the server has lost, or has got since.
bool IsNameOnServer(const String& keyword);
/// A number in the model's units that the control does not take, or no number where there must be one. Also a
/// range of pages that a user could not enter.
bool IsOutOfRange(const QZControlInfo& model, const KeyValue& setting);

/// Printers may give options of one name, such as color profiles, different keys. The value as it is where
/// there is no such option.
String Translate(const KeyValue& setting, const QZControlInfo& from, const QZControlInfo& to);
