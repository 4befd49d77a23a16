/*
 * Checks that the server-data record survives the way into an XML document and back. FullRecord
 * fills the parts of a CSDMData, the writer turns them into text or a file, and Read or a reader
 * builds a second record to compare with the first. Further tests choose parts by mask and device,
 * let another XML parser read the file, and feed the reader damaged or odd documents. The last one
 * looks at the decoding of character references alone.
 */
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLWriter.h"
#include "jp/serverdatamanager/qzsdm/data/XmlEscapes.h"
#include "tests/Scratch.h"
#include "tests/jp/core/PrintString.h"

#include <gtest/gtest.h>

#include <wx/xml/xml.h>

namespace
{
using Writer = CSDMDataXMLWriter;

// Holds what XML tends to lose: blanks at both ends, markup signs, both kinds of quotes, line ends
// and a tab, text that already looks like a reference, and characters beyond ASCII. Inside an
// attribute a parser turns a bare line end or tab into a blank, so these must be written as
// references.
const String kAwkward = L" <a> & \"b\" 'c'\r\n\t&#xA;&amp; 東京 ";

CSDMData FullRecord()
{
    CSDMData data;
    data.m_strServer = L"press.example";
    data.m_strUserName = kAwkward;
    data.m_strPassword = L"secret";
    data.m_strControlScope = CSDMData::kApplicationScope;
    // Makes the two device records, so this has to come before the access to the second one below.
    data.InitDeviceData(2, L"press");
    data.m_vecPPDLocations = {L"/a.ppd", L"/b.ppd"};
    SDMDeviceData& device = data.m_vecDevices[1];
    device.m_lDeviceID = 7;
    device.m_strDeviceName = L"office";
    device.m_vecPPDDefaults = {KeyValue(L"Duplex", L"")};
    device.m_mapOutsidePPD[L"Bin"] = {KeyValue(L"1", L"Top")};
    device.m_mapHuevantDynamic[L"Profile"] = {KeyValue(L"a", kAwkward)};
    // A profile without pairs is not expected to be there after reading, unlike the empty
    // Grayscale list further down, which must come back.
    device.m_mapHuevantDynamic[L"Unused"] = {};
    device.m_vecInstalledOptions = {KeyValue(L"Punch", L"True")};

    CPCData medium;
    medium.m_strName = L"Copy 80";
    medium.m_bInTray = true;
    medium.m_vecPPDKeyValues = {KeyValue(L"PageSize", L"A4")};
    medium.m_mapColumnValues = {{L"Weight", KeyValue(L"Weight", L"80")}};
    // The family gets no name of its own; after reading it bears the name of its medium, "Copy
    // 80".
    medium.m_mapFamilies[L"12"].m_mapColumnValues = {{L"Size", KeyValue(L"Size", L"A3")}};
    data.UpdatePCData({std::pair(String(L"100"), medium)}, {KeyValue(L"Weight", L"Gewicht")}, 4711, false);
    data.m_bPCFamilySupported = true;

    data.m_mapTJMasters[L"104"] = {L"Letterhead", L"1", L"master.pdf"};
    // In the document this becomes TrayNo 3, TrayLevel -1, mid 11, TrayPPDKey "Tray3" and TrayName
    // "Tray 3". The two texts differ by just a blank, so a mix-up of key and name shows.
    data.m_mapTrays[3] = {-1, 11, L"Tray3", L"Tray 3"};
    data.m_mapCurvePresets = {{L"CMYK", {KeyValue(L"skin.crv", L"Skin")}}, {L"Grayscale", {}}};
    data.m_vecNColors = {KeyValue(L"CMYKOrange", L"CMYK + orange")};
    data.m_vecOutProfilesWithId = {KeyValue(L"Coated", L"ICC1")};
    data.m_mapOutProfiles[L"CMYK"] = {L"ICC1", {L"ICC1", L"ICC2"}};
    data.m_vecLCDKeys = {KeyValue(L"SEND", L"Send")};
    data.m_mapSizeCatalog[L"Flyer"] = {KeyValue(L"PaperDimension", L"281 595")};
    return data;
}

CSDMData Read(const String& text)
{
    CSDMData data;
    EXPECT_TRUE(CSDMDataXMLReader(data).ReadXML(text));
    return data;
}
}  // namespace

TEST(ServerDocument, EverythingButThePasswordComesBackExactly)
{
    const CSDMData written = FullRecord();
    const String document = Writer(written).WriteXMLChanges();
    EXPECT_FALSE(document.Contains(L"secret"));

    const CSDMData read = Read(document);
    // Writing the read record again must give the same text, which finds a field that was written
    // but not read. It cannot find one that the writer leaves out, hence the single checks that
    // follow.
    EXPECT_EQ(Writer(read).WriteXMLChanges(), document);
    EXPECT_EQ(read.m_strUserName, kAwkward);
    // Compared with the literal text and not with the constant, so a changed constant shows up
    // here.
    EXPECT_EQ(read.m_strControlScope, L"Dovrik");
    EXPECT_EQ(read.m_vecPPDLocations, written.m_vecPPDLocations);
    // Fatal, because the next line takes the second element.
    ASSERT_EQ(read.m_vecDevices.size(), 2u);
    const SDMDeviceData& device = read.m_vecDevices[1];
    EXPECT_EQ(device.m_lDeviceID, 7);
    EXPECT_EQ(device.m_vecPPDDefaults, (KeyValues{KeyValue(L"Duplex", L"")}));
    EXPECT_EQ(device.m_mapOutsidePPD, written.m_vecDevices[1].m_mapOutsidePPD);
    EXPECT_EQ(device.m_mapHuevantDynamic.at(L"Profile"), KeyValues{KeyValue(L"a", kAwkward)});
    EXPECT_EQ(device.m_mapHuevantDynamic.count(L"Unused"), 0u);
    EXPECT_EQ(device.m_vecInstalledOptions, (KeyValues{KeyValue(L"Punch", L"True")}));
    // The catalogue stands in the document once for each of the two devices. Reading the second
    // copy must not append its pairs to the first.
    EXPECT_EQ(read.m_mapSizeCatalog, written.m_mapSizeCatalog) << "each device repeats it";

    const CPCData& medium = read.m_mapPCData->at(L"100");
    EXPECT_TRUE(medium.m_bInTray);
    EXPECT_EQ(medium.m_mapColumnValues.at(L"Weight").value, L"80");
    EXPECT_EQ(medium.m_mapFamilies.at(L"12").m_strName, L"Copy 80");
    EXPECT_EQ(medium.m_mapFamilies.at(L"12").m_mapColumnValues.at(L"Size").value, L"A3");
    EXPECT_TRUE(read.m_bPCFamilySupported && !read.m_bPCPaperSize);
    EXPECT_EQ(read.m_mapTJMasters.at(L"104").m_strTitle, L"master.pdf");
    EXPECT_EQ(read.m_mapTrays.at(3).m_nMediaID, 11);
    EXPECT_EQ(read.m_mapCurvePresets, written.m_mapCurvePresets);
    EXPECT_EQ(read.m_vecNColors, written.m_vecNColors);
    EXPECT_EQ(read.m_vecOutProfilesWithId, written.m_vecOutProfilesWithId);
    EXPECT_EQ(read.m_mapOutProfiles.at(L"CMYK").m_vecProfileIds, (Strings{L"ICC1", L"ICC2"}));
    EXPECT_EQ(read.m_vecLCDKeys, written.m_vecLCDKeys);
}

TEST(ServerDocument, MaskAndDeviceChooseWhatIsWritten)
{
    const CSDMData data = FullRecord();
    // Device 0 is chosen, so "office" is missing. The groups of its colour options appear even
    // when empty, and the trays are written whichever device is asked for. The user name and the
    // locations are left out because the mask does not name them.
    EXPECT_EQ(Writer(data).WriteXMLChanges(Writer::kDeviceColorOptions | Writer::kTrays, 0),
              LR"(<?xml version="1.0" encoding="UTF-16"?>
<SDMData>
  <Configuration locale="en" encoding=""/>
  <Device deviceName="press" deviceID="0">
    <PPDDefaults/>
    <HuevantDynamic/>
  </Device>
  <TrayInfo>
    <TrayRow TrayNo="3" TrayLevel="-1" mid="11" TrayName="Tray 3" TrayPPDKey="Tray3"/>
  </TrayInfo>
</SDMData>
)");
    // The location of device 1 keeps its number when it is written alone. Reading it therefore
    // leaves a blank entry at index 0.
    EXPECT_EQ(Read(Writer(data).WriteXMLChanges(Writer::kLocations, 1)).m_vecPPDLocations,
              (Strings{L"", L"/b.ppd"}));
}

TEST(ServerDocument, TheFileIsXmlThatOtherReadersUnderstand)
{
    const Scratch scratch;
    const String path = (scratch.path / "data.txt").string();
    const CSDMData data = FullRecord();
    ASSERT_TRUE(Writer(data).SaveXMLToFile(path, Writer::kEverything));

    // wxWidgets' own parser reads the file, so a mistake that the writer and the reader of this
    // library share cannot hide.
    const wxXmlDocument document(path);
    ASSERT_TRUE(document.IsOk());
    // The first child of the root is the Configuration element.
    EXPECT_EQ(document.GetRoot()->GetChildren()->GetAttribute(L"username"), kAwkward);

    CSDMData read;
    ASSERT_TRUE(CSDMDataXMLReader(read).ReadXMLFromFile(path));
    EXPECT_EQ(read.m_lPCChecksum, 4711);
    // The path runs through a regular file, where no folder can be, so the save has to report
    // failure.
    EXPECT_FALSE(Writer(data).SaveXMLToFile(path + L"/below a file", Writer::kEverything));
}

TEST(ServerDocument, ADamagedTextLeavesTheRecordAlone)
{
    CSDMData data = FullRecord();
    const String document = Writer(data).WriteXMLChanges();
    // The half document begins with sound elements. A reader that filled the record as it went
    // along would have changed it before it met the broken end.
    for (const String& text : {String(), String(L"no markup"), document.substr(0, document.length() / 2)}) {
        EXPECT_FALSE(CSDMDataXMLReader(data).ReadXML(text)) << text;
        EXPECT_EQ(Writer(data).WriteXMLChanges(), document);
    }
}

TEST(ServerDocument, OddEntriesArePassedOver)
{
    // The root's name does not matter. The entries break the rules one at a time: a number too
    // high, a different letter case, a pair outside a device, a column without a display text, a
    // medium without an ID and an ID used twice.
    const CSDMData data = Read(
        LR"(<Other>
        <Configuration ppdLocation2="/c" ppdLocation100="/far" PPDLocation0="/case" password="secret"/>
        <X><Y><DefaultKeyValue key="outside" value="a device"/></Y></X>
        <Device deviceID="abc"/>
        <PaperCatalog PCPaperSize="YES">
          <PCColumn value="Weight" displayvalue=""/>
          <PCMedia name="no id"/>
          <PCMedia mid="1" name="first"/>
          <PCMedia mid="1" name="second"><PCPPDKeyValue key="k" value="v"/></PCMedia>
        </PaperCatalog></Other>)");
    // Location 2 makes the list three long, with blanks for 0 and 1. Numbers 100 and the one spelt
    // with capitals add nothing.
    EXPECT_EQ(data.m_vecPPDLocations, (Strings{L"", L"", L"/c"}));
    EXPECT_EQ(data.m_strPassword, L"");
    // An ID that is no number still yields a device, but the pair that stands outside it does not
    // become one of its defaults.
    ASSERT_EQ(data.m_vecDevices.size(), 1u);
    EXPECT_TRUE(data.m_vecDevices[0].m_vecPPDDefaults.empty());
    EXPECT_FALSE(data.m_bPCPaperSize);
    EXPECT_TRUE(data.m_vecPCColumns.empty());
    ASSERT_EQ(data.m_mapPCData->size(), 1u);
    // For a repeated ID the first name stays, while the pairs of the second entry are still taken
    // in.
    EXPECT_EQ(data.m_mapPCData->at(L"1").m_strName, L"first");
    EXPECT_EQ(data.m_mapPCData->at(L"1").m_vecPPDKeyValues.size(), 1u);
}

TEST(ServerDocument, WhatIsNoReferenceStays)
{
    // Decoding happens once: &amp;lt; gives &lt; and must not go on to become a bare angle
    // bracket.
    EXPECT_EQ(DecodeXmlValue(L"&#65;&#x42;&amp;lt;"), L"AB&lt;");
    // Incomplete, negative, out of Unicode's range above 10FFFF, a hexadecimal digit without the
    // x, or an unknown name: the text stays as it is instead of being dropped.
    for (const wchar_t* text : {L"&", L"&#", L"&#x;", L"&#-1;", L"&#65", L"&#x110000;", L"&#A;", L"&other;"})
        EXPECT_EQ(DecodeXmlValue(text), text);
}
