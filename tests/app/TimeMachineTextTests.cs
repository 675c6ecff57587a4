/*
 * Checks that the texts of the time machine neither overlap nor run into the buttons at the sides,
 * in each supported language. Both tests build a stage, a clock at a fixed moment and a time
 * machine from a template, then let frames pass so that the layout is done before anything is
 * measured. The theory sends its combinations through Check, which goes through the calendar modes
 * and the full and compact views. Both end in AssertApart, which compares the text extents that
 * Place works out.
 */
using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class TimeMachineTextTests
{
    /// <summary>
    /// Pixels kept free at either end of the row's parent, for a button.
    /// </summary>
    private const float Corner = 48;

    // The least that a button leaves free beside its icon.
    private const float EmptyInButton = 4;

    public static TheoryData<string> Languages => [.. Localization.SupportedLanguages];

    /// <summary>With letters of 125 %, both clocks, with and without seconds, in the widest and in a narrow window.</summary>
    [Theory]
    [MemberData(nameof(Languages))]
    public void Date_and_words_stand_beside_each_other(string language)
    {
        foreach (var width in new[] { 640, 500 })
        {
            // Disposed at the end of each pass, so the second width starts with a stage of its
            // own.
            using var stage = new Stage(width, 900, draw: false);
            Accessibility.SystemMultiplier = () => 2;
            Localization.ActiveLanguage = language;
            var settings = new SceneObject("settings").Add<AppSettings>();
            ServiceInitializer.RegisterInstance<IUISettings>(settings);
            var root = BaseInterface.Create<BaseInterface>().SceneObject;
            var clock = new SceneObject("clock").Add<Sky.TimeProvider>();
            clock.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
            foreach (var isShort in new[] { true, false })
            {
                // The culture decides the clock, apart from the language: 22:58:58 is 10:58:58 PM
                // in en-US and stays 22:58:58 in en-GB.
                SystemCulture.Use(CultureInfo.GetCultureInfo(isShort ? "en-US" : "en-GB"));
                foreach (var hasSeconds in new[] { true, false })
                {
                    settings.TimeMachineWithSeconds.Value = hasSeconds;
                    var machine = TemplateParts.Create<TimeMachine>("Templates/TimeMachine/MainScreen", root, its => its.CompactMode = false)!;
                    machine.TimeProvider = clock;
                    // A common year and one with a minus sign, in different months, so that year
                    // and month names of different lengths are measured.
                    foreach (var (year, month) in new[] { (2026, 9), (-998, 12) })
                    {
                        clock.Jd = new AstroDate(year, month, 28, 22, 58, 58, AstronomyTimeZoneInfo.Utc).Jd;
                        var name = $"{width} {isShort} {hasSeconds} {year}";
                        Check(stage, machine, name);
                    }

                    machine.SceneObject.Destroy();
                }
            }
        }
    }

    /// <summary>As wide as the column of a card in the narrowest window that has two.</summary>
    [Fact]
    public void The_longest_date_keeps_clear_of_the_buttons_of_a_card()
    {
        using var stage = new Stage(640, 480, draw: false);
        Localization.ActiveLanguage = "ja";
        SystemCulture.Use(CultureInfo.GetCultureInfo("en-US"));
        var column = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<Control>("column", its => its.BorderMin = its.BorderMax = new(180, 0));
        var clock = new SceneObject("clock").Add<Sky.TimeProvider>();
        clock.Init(new TimeManager(), () => AstronomyTimeZoneInfo.Utc);
        clock.Jd = new AstroDate(2026, 12, 28, 22, 58, 58, AstronomyTimeZoneInfo.Utc).Jd;
        var machine = TemplateParts.Create<TimeMachine>("Templates/TimeMachine/Card", column.SceneObject)!;
        machine.TimeProvider = clock;
        stage.Step(3);
        // The row may reach 4 pixels into the button's place here, so 48 - 4 = 44 are kept free.
        AssertApart(machine.TimeTabContainer, "card", Corner - EmptyInButton);
    }

    private static void Check(Stage stage, TimeMachine machine, string name)
    {
        foreach (var mode in new[] { "year", "month", "day" })
        {
            machine.SelectedMode = mode;
            stage.Step(2);
            AssertApart(machine.CalendarSpinner, $"{name} {mode}", 0);
        }

        AssertApart(machine.TimeTabContainer, name + " full", Corner);
        machine.Animator.ToCompactView(true, true);
        stage.Step(2);
        AssertApart(machine.TimeTabContainer, name + " small", Corner);
        // The same machine is checked again with the next date, which has to start from the full
        // view.
        machine.Animator.ToFullView(true, true);
        stage.Step(2);
    }

    /// <summary>No text touches the next one, and none the buttons at the sides.</summary>
    private static void AssertApart(Control row, string name, float corner)
    {
        var texts = new List<SpriteText>();
        row.SceneObject.All(texts, inactive: false);
        // Hidden, faded or empty texts would count as overlaps. Sorting by the left edge makes
        // neighbours in the list neighbours on the screen.
        var places = texts.Where(text => text.IsRunning && text.FinalAlpha > 0 && text.Text.Length > 0).Select(Place).OrderBy(place => place.Left).ToList();
        // Without any text the loop below would pass without having compared anything.
        Assert.NotEmpty(places);
        for (var i = 1; i < places.Count; i++)
            Assert.True(places[i].Left >= places[i - 1].Right - 1, $"{name}: {places[i - 1]} and {places[i]}");
        if (corner == 0)
            return;
        // Positions count from the middle, so a parent 400 wide with a corner of 48 leaves -152 to
        // 152, with one pixel of tolerance.
        var half = (row.Parent!.PixelSize.X / 2) - corner;
        Assert.True(places[0].Left >= -half - 1 && places[^1].Right <= half + 1, $"{name}: from {places[0]} to {places[^1]} in {half}");
    }

    /// <summary>
    /// Measures the letters and not the control, whose box may be wider. With the position 10, a
    /// box of 100 and letters of 40, right-aligned text reaches from 20 to 60, and text of another
    /// alignment, taken as centred, from -10 to 30.
    /// </summary>
    private static (float Left, float Right, string Text) Place(SpriteText text)
    {
        var width = text.GetTextSizeSimple(text.Text).X;
        var right = text.PixelPosition.X + (text.PixelSize.X / 2);
        return text.HorizontalAlignment == HorizontalAlignment.Right
            ? (right - width, right, text.Text)
            : (text.PixelPosition.X - (width / 2), text.PixelPosition.X + (width / 2), text.Text);
    }
}
