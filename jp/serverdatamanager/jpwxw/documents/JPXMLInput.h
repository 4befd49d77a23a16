// The JPData documents of hosts: the one that names a server, and the one that lists the jobs for a window.
// include/vyxjp/jpw.h shows both.
#pragma once

#include "jp/core/String.h"

class wxXmlDocument;

struct stJPjobInfo {
    String id;
    String title;
    String descriptionFile;
    KeyValues settings;  ///< in the document's order, doubles kept
    long flags = 0;
};

/// An attribute that is absent leaves its field empty.
struct CJPXMLInputData {
    String version;

    // The connection.
    String locale;
    String encoding;
    String serverAddress;
    String user;
    String password;
    String appSessionId;
    String temporaryFolder;
    String deviceName;
    /// "ConnOnly" for a connection; a decimal number for a window.
    String flags;

    // The window.
    String windowCaption;
    String mainWindowLabel;
    String defaultTab;
    String uiScope;
    String maxCopies;
    bool readFromServer = false;
    bool writeToServer = false;
    // What older hosts ask for; the library does both in any case.
    bool useConnection = false;
    bool getOutsidePPDSettings = false;
    std::vector<stJPjobInfo> jobs;
    Strings lockedKeys;
};

constexpr long kNoDocument = -3004;

/// Replaces the record: 0, also for a damaged document, of which it keeps what stood before the damage.
/// kNoDocument for an empty text, and for a null one, which changes nothing.
long LoadXMLBuffer(const wchar_t* text, CJPXMLInputData& record);
/// The same for a document that has been parsed already, without the settings for imposition.
long LoadXMLDocument(const wxXmlDocument& document, CJPXMLInputData& record);
