/*
 * Tests the shaping of Arabic text, where Process picks each letter's form from its neighbours,
 * and the two ways back from a form to a letter.
 */
using Xunit;

namespace Ostrel.Tests;

public class ArabicTests
{
    /// <summary>
    /// Marks between letters don't break the joining. Lam and alef melt into one sign, dropping a
    /// mark between them, and dal never joins the next letter.
    /// </summary>
    [Theory]
    [InlineData("\u0628\u062A\u0628", "\uFE91\uFE98\uFE90")]
    [InlineData("\u0628\u064E\u062A", "\uFE91\u064E\uFE96")]
    [InlineData("\u0644\u0627", "\uFEFB")]
    [InlineData("\u0628\u0644\u0627", "\uFE91\uFEFC")]
    [InlineData("\u0644\u064E\u0627\u0628", "\uFEFB\uFE8F")]
    [InlineData("\u0628\u062F\u0628", "\uFE91\uFEAA\uFE8F")]
    [InlineData("\u0628\u0640\u064A", "\uFE91\u0640\uFEF2")]
    [InlineData("\u0621\u0628", "\uFE80\uFE8F")]
    [InlineData("Mars 4", "Mars 4")]
    [InlineData("", "")]
    public void Letters_take_the_form_of_their_place(string text, string shaped) =>
        Assert.Equal(shaped, Arabic.Process(text));

    /// <summary>
    /// The joined lam and alef stand for two letters, so they stay as they are.
    /// </summary>
    [Theory]
    [InlineData('\uFE80', '\u0621')]
    [InlineData('\uFE98', '\u062A')]
    [InlineData('\uFEF4', '\u064A')]
    [InlineData('\uFEFC', '\uFEFC')]
    [InlineData('a', 'a')]
    public void A_form_leads_back_to_its_letter(char form, char letter) => Assert.Equal(letter, Arabic.UnlinkChar(form));

    [Theory]
    [InlineData('\uFEF5', '\u0622')]
    [InlineData('\uFEFC', '\u0627')]
    [InlineData('\uFE80', '\uFE80')]
    public void Lam_and_alef_lead_back_to_the_alef(char form, char alef) => Assert.Equal(alef, Arabic.UnlinkLamAlef(form));
}
