/*
 * Tests StringList, a table of quoted keys and values with comments, and the character scanners of
 * StringHelper. Tables are written and read back, read from odd but valid texts, and read from
 * broken ones, where the message of the FormatException is compared word for word.
 */
using System.Text;
using Xunit;

namespace Ostrel.Tests;

public class StringListTests
{
    [Fact]
    public void A_table_reads_as_it_was_written()
    {
        var table = new StringList();
        // Quotes, the backslash, control characters and letters beyond ASCII have to survive
        // escaping and reading.
        table.Add("A", "one \"two\"\\ \b\t\r\n\f é 火");
        table.Add("B", "");

        var written = new StringWriter();
        table.Write(written);

        Assert.Equal(table.Items, StringList.Read(table.ToString()).Items);
        Assert.Equal(table.Items, StringList.Read(written.ToString()).Items);
    }

    /// <summary>
    /// For a repeated key the later value wins, but an empty one doesn't replace "1". A raw line
    /// break inside quotes belongs to the value.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData(" ; /* a * b */ // c", "")]
    [InlineData("\"A\"=\"1\";\"A\"=\"\";", "A=1")]
    [InlineData("\"A\"=\"1\";\"A\"=\"2\";", "A=2")]
    [InlineData("/**/\"A\" // why\n = \"\\u00e9\\/\";", "A=é/")]
    [InlineData("\"A\" = \"1\r\n2\";", "A=1\r\n2")]
    public void Entries_come_with_comments_and_blanks(string file, string expected) =>
        Assert.Equal(expected, string.Join(",", StringList.Read(file).Select(entry => $"{entry.Key}={entry.Value}")));

    [Theory]
    [InlineData("\"A\" = \"1\"", "Missing value for key at the end of the file")]
    [InlineData("\"A\"", "Missing definition for key at the of the file")]
    [InlineData("\"A\" \"B\"", "Missing identity operator")]
    [InlineData("= \"A\"", "Empty assignment found")]
    [InlineData("\"A\" = = \"B\"", "Double identity operator found")]
    [InlineData("\"A\" = \"B\" \"C\";", "Invalid definition found at: (0:10)")]
    [InlineData("\"A\" = ;", "Incomplete definition at: (0:6)")]
    [InlineData("\"A\";", "Single text without valid assignment found: \"A\"")]
    [InlineData("\"A\" = \"\\u00e\";", "Invalid escape definition of Unicode character: \"")]
    [InlineData("\"A\" = \"\\x\";", "Unknown escape combination: x at line 1")]
    [InlineData("\"A\" = \"b", "Unexpected end of file while reading a string: \"b\"")]
    [InlineData("\n\n    /x", "Invalid comment token at (2:4)")]
    [InlineData("\"A\" + \"B\";", "Invalid token found at (0:4)")]
    public void What_is_no_table_says_where(string file, string message) =>
        Assert.Equal(message, Assert.Throws<FormatException>(() => StringList.Read(file)).Message);

    [Fact]
    public void A_scanner_stops_at_what_it_does_not_mean()
    {
        var (reader, text) = (StringHelper.CreateReader("-1.5e3;+12.magnitude"), new StringBuilder());
        StringHelper.ReadDecimalNumberChars(reader, text);
        Assert.Equal(("-1.5e3", ';'), (text.ToString(), reader.CurrentChar));
        // Reading goes on behind the character where the last call stopped, so the ';' isn't part
        // of the number.
        StringHelper.ReadIntegerNumberChars(reader, text.Clear());
        Assert.Equal(("+12", '.'), (text.ToString(), reader.CurrentChar));
        // The scanner appends to what the builder holds. Trim then takes the blanks off both ends,
        // in the builder itself.
        StringHelper.ReadKeywordChars(reader, text.Clear().Append(" \t"));
        StringHelper.Trim(text.Append('\n'));
        Assert.Equal(("magnitude", true), (text.ToString(), reader.IsEof));
    }
}
