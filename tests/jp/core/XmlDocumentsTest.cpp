/*
 * Checks two lookups by element name that differ in order. The wrapper takes the attributes of the
 * first match depth first, the helper prefers the match nearest to the root, so of two b elements
 * one finds the deep and the other the shallow.
 */
#include "PrintString.h"
#include "jp/core/xml/XmlDocuments.h"
#include "tests/Scratch.h"

#include <gtest/gtest.h>

#include <wx/sstream.h>

TEST(XmlDocuments, PropertiesOfTheFirstElementDepthFirst)
{
    const Scratch scratch;
    const std::string path = scratch.Write("file.xml", "<r><a><b x='deep'/></a><b x='shallow' y='1'/></r>");

    wxXmlDocumentWrapper document;
    // The old entry shows that a lookup without a match leaves the map as it was.
    std::map<wxString, wxString> attributes = {{"x", "old"}};
    ASSERT_TRUE(document.Load(path));
    EXPECT_FALSE(document.GetProperties("c", attributes));
    EXPECT_EQ(attributes["x"], "old");
    EXPECT_TRUE(document.GetProperties("b", attributes));
    // Attributes of several matches are not merged: y, on the later b, stays out.
    EXPECT_EQ(attributes, (std::map<wxString, wxString>{{"x", "deep"}}));

    for (const char* refused : {"<r>", "<!DOCTYPE r [<!ENTITY a 'b'>]><r>&a;</r>"}) {
        scratch.Write("file.xml", refused);
        EXPECT_FALSE(document.Load(path)) << refused;
    }
    std::filesystem::remove(path);
    EXPECT_FALSE(document.Load(path));
}

TEST(XmlDocuments, FindPrefersTheNearest)
{
    wxStringInputStream stream("<r><a><b x='deep'/><c/></a><b x='shallow'/></r>");
    wxXmlDocument document(stream);
    EXPECT_EQ(CXmlNodeHelper::Find(document.GetRoot(), "b", true)->GetAttribute("x"), "shallow");
    // The c element lies two levels below the root, out of reach without the deep search.
    EXPECT_EQ(CXmlNodeHelper::Find(document.GetRoot(), "c", false), nullptr);
    EXPECT_NE(CXmlNodeHelper::Find(document.GetRoot(), "c", true), nullptr);
    EXPECT_EQ(CXmlNodeHelper::Find(nullptr, "c", true), nullptr);
}
