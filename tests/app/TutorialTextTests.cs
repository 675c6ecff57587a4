/*
 * Checks that a tutorial step quotes the interface word for word. For each supported language the
 * caption is looked up in its own table and must occur in the description of the step, so a
 * caption renamed in one language but not in its tutorial fails here.
 */
using Xunit;

namespace Ostrel.Tests;

public sealed class TutorialTextTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    /// <summary>Whoever reads a tutorial looks for its words on the screen.</summary>
    [Theory]
    [InlineData("01_INSTRUCTION_1", "MAIN_BAR_SEARCH")]
    [InlineData("09_INSTRUCTION_2", "INFO_CARD_EVENTS")]
    [InlineData("09_INSTRUCTION_3", "VIEW_ALL")]
    [InlineData("10_INSTRUCTION_3", "REMINDER_ALERT_OK", "alerts")]
    [InlineData("11_INSTRUCTION_1", "MAIN_BAR_TONIGHT")]
    [InlineData("11_INSTRUCTION_3", "REMINDER_ALERT_OK", "alerts")]
    [InlineData("12_INSTRUCTION_1", "MAIN_BAR_MENU")]
    [InlineData("12_INSTRUCTION_1", "MENU_NEWS")]
    [InlineData("13_INSTRUCTION_1", "MAIN_BAR_CALENDAR")]
    [InlineData("13_INSTRUCTION_1", "CALENDAR_TAB_MOON")]
    public void What_is_quoted_stands_there_in_every_language(string instruction, string caption, string table = "main")
    {
        // "01_INSTRUCTION_1" becomes the key EXPERIENCE_TUTORIAL01_INSTRUCTION_1_DESCRIPTION. The
        // comparison is ordinal, so a difference in case fails too.
        foreach (var language in Localization.SupportedLanguages)
            Assert.Contains(Localization.Localize(caption, table, language),
                Localization.Localize($"EXPERIENCE_TUTORIAL{instruction}_DESCRIPTION", "experience", language), StringComparison.Ordinal);
    }
}
