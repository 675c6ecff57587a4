using Xunit;

namespace Ostrel.Tests;

public class BidiConvertTests
{
    // As another implementation of the same algorithm orders them; that one tears the halves of the last signs apart.
    [Theory]
    [InlineData("Mars \u05D0\u05D1\u05D2 rises", "Mars \u05D2\u05D1\u05D0 rises")]
    [InlineData("\u05D0\u05D1 12.5% (ab) \u05D2", "\u05D2 )ab( 12.5% \u05D1\u05D0")]
    [InlineData("\u0628 12:30 \u062A", "\u062A 12:30 \u0628")]
    [InlineData("\u05D0 (b) c.", ".c )b( \u05D0")]
    [InlineData("a \u2067b 1 \u05D0\u2069 2", "a \u2067\u05D0 b 1\u2069 2")]
    [InlineData("\uD802\uDC00\uD802\uDC01 a", "a \uD802\uDC01\uD802\uDC00")]
    [InlineData("", "")]
    public void Signs_stand_as_they_are_seen(string text, string seen)
    {
        Assert.Equal(seen, BidiConvert.Instance.ConvertParagraph(text));
        Assert.Equal(seen + Environment.NewLine + "a \u05D1\u05D0", BidiConvert.Instance.Convert(text + Environment.NewLine + "a \u05D0\u05D1"));
    }
}
