/*
 * Builds menu panels from their templates under a bare interface root, and checks their rows,
 * texts, scroll positions and the settings they write. The constructor registers one AppSettings
 * as a service, and the tests read that same instance to see what a menu controller has stored.
 * Open creates a panel, gives it a state and steps five frames before handing it back, so its
 * current tab can be used at once. Errors written meanwhile are gathered in the log, which some
 * tests expect to be empty or to hold exactly one line.
 */
using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Xunit;

namespace Ostrel.Tests;

public sealed class MenuPanelTests : IDisposable
{
    /// <summary>
    /// Field initialisers run in this order and before the constructor body, so the stage already
    /// stands when the dispatcher and the settings are set up.
    /// </summary>
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly LogLines _log = new();
    private readonly AppSettings _settings;
    private readonly SceneObject _root;

    public MenuPanelTests()
    {
        Dispatcher.Instance!.Ensure();
        // Read only for what the getter does; the value itself is not needed.
        _ = Orientation.Instance;
        _settings = new SceneObject("Settings").Add<AppSettings>();
        ServiceInitializer.RegisterInstance(_settings);
        _root = BaseInterface.Create<BaseInterface>().SceneObject;
    }

    public void Dispose()
    {
        _log.Dispose();
        _stage.Dispose();
    }

    /// <summary>Each row knows its setting, each text its translation.</summary>
    [Theory]
    [InlineData(nameof(MainMenu))]
    [InlineData(nameof(GeneralMenu))]
    [InlineData(nameof(SettingsMenu))]
    [InlineData(nameof(SkyMenu))]
    [InlineData(nameof(ToolsMenu))]
    [InlineData(nameof(CreditsMenu))]
    [InlineData(nameof(HelpMenu))]
    [InlineData(nameof(LanguageMenu))]
    public void Every_row_is_bound_and_readable(string panel)
    {
        var menu = Open(panel, 0);
        var list = (NewMenuList)menu.CurrentTab!.Content!;
        Assert.NotEqual(0, list.SectionCount());
        // Brings the head of each section into view, so that its rows have been laid out before
        // the texts are gathered. The check above keeps the loop from passing over an empty list.
        for (var s = 0; s < list.SectionCount(); s++)
        {
            list.ScrollToItem(s, 0, false);
            _stage.Step(2);
        }

        // Choices are drawn with the rows of the page, and so arrive with it.
        var choices = new List<NestedList>();
        _root.All(choices);
        // Assert.All passes on an empty list, so panels without choices are fine here.
        Assert.All(choices, its => Assert.Same(list.ClippingPanel, its.ClippingPanel));

        var texts = new List<SpriteText>();
        _root.All(texts);
        // A key such as MENU_ or HELP_ on the screen means a missing translation, and %{ a
        // placeholder that was not filled.
        Assert.DoesNotContain(texts, text => text.Text.Contains("MENU_", StringComparison.Ordinal)
            || text.Text.Contains("HELP_", StringComparison.Ordinal) || text.Text.Contains("%{", StringComparison.Ordinal));
        Assert.Empty(_log.Errors);
    }

    /// <summary>Not at its arrow too, which does the same.</summary>
    [Fact]
    public void The_keyboard_stops_once_at_each_row()
    {
        Open(nameof(MainMenu), 0);
        _stage.Step(2);
        var stops = new List<Control>();
        MouseManager.CollectFocusable(stops);
        Assert.NotEmpty(stops);
        // Stops at the same height belong to one row. Rounding takes 399.9 and 400.2 as the same
        // 400, so a row whose arrow could also be reached would leave fewer heights than stops.
        Assert.Equal(stops.Count, stops.DistinctBy(stop => MathF.Round(stop.ScreenMiddle.Y)).Count());
    }

    [Fact]
    public void A_menu_comes_back_where_it_was_left()
    {
        var state = new SkyMenuState(NavigationSource.Menu, 0);
        var menu = Open(nameof(SkyMenu), state);
        _stage.Drag(new(700, 500), new(700, 800), 0.5);
        _stage.Step(120);
        var left = state.ScrollPosition;
        // The finger moves by 300, and the list may run on after it, hence the wide range. The 120
        // frames let it come to rest before the position is read.
        Assert.InRange(left, 250, 700);

        // The same panel serves another state in between.
        menu.SetState(new SkyMenuState(NavigationSource.Menu, 0), null);
        _stage.Step(5);
        var list = (ListControl)menu.CurrentTab!.Content!;
        // The list starts at the top for the other state, and the first state keeps its position:
        // scrolling must be written only to the state that is shown.
        Assert.Equal((0, left), (list.ScrollPosition, state.ScrollPosition));
        menu.SetState(state, null);
        _stage.Step(30);
        Assert.Equal(left, list.ScrollPosition, 0.01);

        _stage.Point(900, 400);
        _stage.Wheel(1);
        _stage.Step(120);
        // The wheel goes back by at least 50 without reaching the top. A position above 0 also
        // matters below, where a missing list would count as 0 and so can't pass.
        Assert.InRange(state.ScrollPosition, 1, left - 50);
        var fresh = Open(nameof(SkyMenu), state.ScrollPosition);
        Assert.Equal(state.ScrollPosition, ((ListControl?)fresh?.CurrentTab?.Content)?.ScrollPosition ?? 0, 0.01);
    }

    [Fact]
    public void Choices_are_stored_by_what_they_say()
    {
        var tools = new ToolsMenuController();
        // The controller speaks in places within the list of choices, not in settings: place 1 is
        // Equatorial, and Azimuth is read back as 2.
        tools.SetValue("GridVisible", 1);
        Assert.Equal(GridVisibility.Equatorial, _settings.GridVisible.Value);
        _settings.GridVisible.Value = GridVisibility.Azimuth;
        Assert.Equal(2, tools.GetValue<int>("GridVisible"));

        var general = new GeneralMenuController();
        general.SetValue("TemperatureUnits", 1);
        general.SetValue("FLBPlace", 1);
        Assert.Equal((true, FLBPlace.Left), (_settings.IsFahrenheit.Value, _settings.FLBPlace.Value));
        general.SetValue("Location", "nowhere");
        // An unknown choice is logged and doesn't throw. Single also shows that the calls before
        // it logged nothing.
        Assert.Equal("Invalid menu parameter: Location", Assert.Single(_log.Errors));
    }

    /// <summary>Until then old and new texts would stand side by side.</summary>
    [Fact]
    public void Another_language_waits_for_the_next_start()
    {
        Assert.Equal("en", Localization.ActiveLanguage);
        var menu = new LanguageMenuController();
        Assert.Equal(0, menu.GetValue<int>("Language"));
        menu.SetValue("Language", Localization.LanguageNames.ToList().IndexOf("日本語"));
        // The running language stays, while the next one and the stored preference change at once.
        Assert.Equal(("en", "ja", "ja"), (Localization.ActiveLanguage, Localization.NextLanguage, PreferencesEx.GetString("UserSelectedLanguage")));
        var texts = new List<SpriteText>();
        Open(nameof(GeneralMenu), 0).SceneObject.All(texts);
        Assert.Contains(texts, text => text.Text == "日本語");

        // Codes and names are paired by their place in the two lists, so a language added to only
        // one of them would shift the pairs after it or drop the last.
        foreach (var (code, name) in Localization.SupportedLanguages.Zip(Localization.LanguageNames))
            if (!code.StartsWith("zh", StringComparison.Ordinal))
                Assert.Equal(CultureInfo.GetCultureInfo(code).NativeName, name, ignoreCase: true);
    }

    /// <summary>Whoever can't read the present language is told in the chosen one.</summary>
    [Fact]
    public void The_chosen_language_says_itself_that_it_comes_later()
    {
        var menu = Open(nameof(LanguageMenu), 0);
        var choices = Utils.GetComponentsRecursively<NestedList>(menu.SceneObject).Single();
        choices.OnItemClick(0, Localization.LanguageNames.ToList().IndexOf("Deutsch"));
        _stage.Step(3);
        // The German text is asked for by name, because the active language is still the old one.
        Assert.Contains(Utils.GetComponentsRecursively<SpriteText>(menu.SceneObject),
            static text => text.Text == Localization.Localize("MENU_LANGUAGE_LATER", language: "de"));
    }

    /// <summary>Limits 0, 6, 10 and 15: the thumb stands two fifths of the way from the third mark to the last.</summary>
    [Fact]
    public void The_magnitude_stands_between_its_marks()
    {
        var menu = Open(nameof(SkyMenu), 0);
        var row = ((NewMenuList)menu.CurrentTab!.Content!).Description![0][0].Control!;
        var slider = Utils.GetComponentsRecursively<Slider>(row.SceneObject).Single();
        _stage.Step(3);
        // The limit is 12 here: (12 - 10) / (15 - 10) = 0.4 beyond the third mark, which has two
        // of the three equal gaps below it, so 2.4 / 3 = 0.8.
        Assert.Equal((2 + 0.4) / 3, slider.Progress, 0.001);
        Assert.Equal("+12.0", ((SpriteText)row.Right!).DisplayString);
        _settings.LimitMagnitude.Value = 0;
        _stage.Step(2);
        Assert.Equal("+0.0", ((SpriteText)row.Right!).DisplayString);
    }

    [Fact]
    public void Lines_stand_between_the_choices_of_a_menu()
    {
        // Each gap between two choices is drawn once, as the lower line of the upper one. Only the
        // first choice has a line above it, and the outer lines are full.
        Assert.Equal([SeparatorState.Full, SeparatorState.None, SeparatorState.None], Lines(SeparatorPosition.Top));
        Assert.Equal([SeparatorState.Bordered, SeparatorState.Bordered, SeparatorState.Full], Lines(SeparatorPosition.Bottom));

        static IEnumerable<SeparatorState> Lines(SeparatorPosition position) =>
            Enumerable.Range(0, 3).Select(i => MenuNestedList.LinesOf(position, new(i, i == 0, i == 2, null, null, null)));
    }

    private MenuBase Open(string panel, float scrolled) => Open(panel, new SkyMenuState(NavigationSource.Menu, scrolled));

    private MenuBase Open(string panel, IPanelState state)
    {
        // The panel's name is also the name of its template, so the nameof values in the tests
        // have to match the templates.
        var menu = TemplateParts.Create<MenuBase>($"Templates/Panels/{panel}", _root)!;
        menu.SetState(state, null);
        _stage.Step(5);
        return menu;
    }
}
