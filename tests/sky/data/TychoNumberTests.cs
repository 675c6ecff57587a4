/*
 * Checks that TychoNumber turns written numbers into ids and back, and that it gives null for
 * other texts and foreign ids.
 */
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Users have stars of the Tycho-2 Catalogue in favourites and links by ids that are made of their numbers.</summary>
public sealed class TychoNumberTests
{
    /// <summary>
    /// The rows fit id = 2^30 + region * 65536 + star * 4 + component: 1073741824 + 234553344 +
    /// 4936 + 1 = 1308300105. Saved ids depend on it, so it must stay.
    /// </summary>
    [Theory]
    [InlineData("TYC 3579-1234-1", 3579, 1234, 1, 1308300105)]
    [InlineData("tyc1-1-1", 1, 1, 1, 1073807365)]
    [InlineData(" 9537-12121-3 ", 9537, 12121, 3, 1698807143)]
    public void A_number_and_its_id_lead_to_each_other(string written, int region, int star, int component, int id)
    {
        var number = new TychoNumber(region, star, component);
        Assert.Equal(number, TychoNumber.Read(written));
        Assert.Equal(id, number.Id);
        Assert.Equal(number, TychoNumber.Of(id));
        Assert.Equal($"{region}-{star}-{component}", number.ToString());
    }

    [Theory]
    [InlineData("TYC")]
    [InlineData("TYC 3579-1234")]
    [InlineData("3579-1234-1-1")]
    [InlineData("3579-1234-4")]
    [InlineData("0-1234-1")]
    [InlineData("HIP 3579-1234-1")]
    public void Other_texts_are_no_number(string text) => Assert.Null(TychoNumber.Read(text));

    [Fact]
    public void Hipparcos_numbers_are_none_of_them() => Assert.Null(TychoNumber.Of(120404));
}
