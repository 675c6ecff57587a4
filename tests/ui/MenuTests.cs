/*
 * Checks a menu built from a JSON file: damaged entries, sliding between pages, heights,
 * separators, switches and sliders bound to settings, and also the buttons for social pages. Open
 * writes the file, builds a NewMenuView on it and steps until it can be used. The Settings
 * controller gives the menu its parameters and records what is written or told, while Note
 * collects the errors logged during a test. Log is shared beyond the test, so the constructor's
 * subscription has to be undone in Dispose.
 */
using System.Numerics;
using Xunit;

namespace Ostrel.Tests;

public sealed class MenuTests : IDisposable
{
    private readonly Stage _stage = new(1280, 800, draw: false);
    private readonly List<string> _errors = [];
    private readonly SceneObject _root = BaseInterface.Create<BaseInterface>().SceneObject;
    private readonly Settings _settings = new();

    public MenuTests()
    {
        Dispatcher.Instance!.Ensure();
        _ = Orientation.Instance;
        Log.Written += Note;
    }

    public void Dispose()
    {
        // Taken off before the stage goes, so that nothing logged while it closes reaches a
        // finished test, and later tests don't write into this list.
        Log.Written -= Note;
        _stage.Dispose();
    }

    [Fact]
    public void Only_pages_that_the_edition_names_have_a_button()
    {
        var opened = "";
        Platform.Opener = address => (opened = address).Length > 0;
        // The file has to be there before the control is made and stepped. It names just the page
        // behind the first button, so the other two must be hidden.
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), """{"blog": "https://example.org/sky"}""");
        Button[] buttons = [.. new[] { "MediumButton", "TikTokButton", "OtherButton" }.Select(name =>
            new SceneObject(name, _root).Add<Button>(it => it.DesignSize = new(40)))];
        _root.AddFilling<SocialNetworkControl>("pages", pages => pages.SocialNetworks = buttons);
        _stage.Step(2);
        Assert.Equal([true, false, false], buttons.Select(button => button.SceneObject.Active));
        buttons[0].OnButtonClick!(buttons[0]);
        Assert.Equal("https://example.org/sky", opened);
    }

    [Fact]
    public void What_is_damaged_is_left_out_and_the_rest_works()
    {
        var menu = Open("""
            {"MENU": [
              {"name": "first", "items": [{"type": "item", "text": "one"}, {"type": "no such"}, {}, 5,
                  {"type": "switcher", "name": "unknown", "text": "lost"}, {"type": "switcher", "name": "on", "text": "two"}]},
              {"name": "without items"}, "text", {"items": []},
              {"name": "", "items": [{"type": "item", "text": "last"}]}]}
            """);
        var list = (NewMenuList)menu.CurrentTab!.Content!;
        // Of the six entries in the first section three remain: the text row and both switchers,
        // even the one whose setting is unknown. Of the other sections just the one with the row
        // "last" remains.
        Assert.Equal([3, 1], list.Description!.Sections.Select(section => section.ItemsCount));
        Assert.Equal(3, _errors.Count(error => error.Contains("damaged", StringComparison.Ordinal)));
        _stage.Step(20);
        Assert.Single(_errors, error => error.Contains("unknown", StringComparison.Ordinal));

        // A setting changed elsewhere moves its switch, and nothing is written back.
        var (lost, on) = (Switch(list, 1), Switch(list, 2));
        // Setting the property goes past the parameter's setter, the only place that raises
        // Writes, so a count of 0 shows that the switch has only read the value.
        _settings.On = true;
        _stage.Step(2);
        Assert.Equal((true, 0), (on.On, _settings.Writes));
        on.OnButtonClick!(on);
        Assert.Equal((false, 1), (_settings.On, _settings.Writes));

        // One that nothing stands behind falls back.
        lost.OnButtonClick!(lost);
        // No parameter holds the value of this switch, so within two steps it goes back to off.
        _stage.Step(2);
        Assert.False(lost.On);
    }

    [Fact]
    public void A_file_that_is_cut_in_half_gives_an_empty_menu_and_one_line_in_the_log()
    {
        var menu = Open("""{"MENU": [{"name": "first", "ite""");
        _stage.Step(5);
        // Not even the section that had begun before the cut is shown.
        Assert.Null(menu.CurrentTab);
        Assert.Single(_errors);
    }

    [Fact]
    public void Pages_slide_and_refuse_what_would_lose_one()
    {
        var menu = Open("""{"MENU": [], "second": [], "third": []}""");
        var first = menu.CurrentTab;
        menu.OpenItem("second", null, false, true, null, false);
        // Asked while the second page is still sliding in. Neither this nor the back button may
        // take effect, or the page shown after 30 steps would not be the second.
        menu.OpenItem("third", null, false, true, null, false);
        menu.OnBackButton();
        _stage.Step(30);
        var second = menu.CurrentTab;
        Assert.NotEqual(first, second);
        menu.OpenItem("no such", null, true, true, null, false);
        Assert.Same(second, menu.CurrentTab);
        Assert.Equal(2, _errors.Count);
        menu.OnBackButton();
        _stage.Step(30);
        Assert.Equal((true, false), (first!.SceneObject.Active, second!.SceneObject.Active));
        // On the first page there is nothing to go back to, so the same button closes the menu.
        menu.OnBackButton();
        Assert.True(menu.IsClosing || menu.IsClosed);
    }

    /// <summary>Height of a list with 290 points of rows and one filler of 10.</summary>
    [Theory]
    [InlineData(500, 210)]
    [InlineData(200, 10)]
    public void A_filler_takes_what_is_left(float height, float filler)
    {
        // Five rows of 58 make 290 points, and the filler at index 5 has the height -1. In a view
        // of 500 it gets 500 - 290 = 210; in one of 200 nothing is left, and it keeps 10. This
        // works out because Settings gives section headers no height and wants no title bar.
        var rows = string.Concat(Enumerable.Repeat("""{"type": "empty", "height": "58"},""", 5));
        var menu = Open($$"""{"MENU": [{"name": "", "items": [{{rows}} {"type": "empty", "height": "-1"}]}]}""", height);
        var list = (NewMenuList)menu.CurrentTab!.Content!;
        Assert.Equal(filler, list.GetItemSpace(0, 5));
    }

    [Fact]
    public void Lines_hold_a_block_of_rows_together()
    {
        // Row 0 is marked as the first and row 2 as the last. Each row draws the line above it,
        // full at the top of the block and bordered inside, and just the last adds one below, so
        // no line is drawn twice between neighbours.
        Assert.Equal([SeparatorState.Full, SeparatorState.Bordered, SeparatorState.Bordered], Lines(SeparatorPosition.Top));
        Assert.Equal([SeparatorState.None, SeparatorState.None, SeparatorState.Full], Lines(SeparatorPosition.Bottom));

        IEnumerable<SeparatorState> Lines(SeparatorPosition position) =>
            Enumerable.Range(0, 3).Select(i => _settings.ItemSeparatorState(position, new(i, i == 0, i == 2, null, null, null)));
    }

    [Fact]
    public void A_slider_tells_each_value_and_when_it_rests()
    {
        var menu = Open("""{"MENU": [{"name": "", "items": [{"type": "slider", "name": "level", "templateName": "TestSlider"}]}]}""");
        _stage.Step(2);
        var slider = Utils.GetComponentsRecursively<Slider>(menu.SceneObject).Single();
        // PixelPosition counts from the middle of the 1280 by 800 stage, touches from its corner,
        // hence the half size.
        var at = slider.PixelPosition + new Vector2(640, 400);
        _stage.Drag(at, at + new Vector2(50, 0), 0.05);
        _stage.Step();
        // The press alone sets a value and reports a rest. The drag then gives a value for each
        // move, one more rest and, after the lift, the end.
        Assert.Equal(["value", "SliderStopped", "value", "value", "value", "value", "SliderStopped", "SliderEnded"], _settings.Told);
    }

    private static Switcher Switch(NewMenuList list, int index) => list.Description![0][index].Control!.Right!.SceneObject.Get<Switcher>()!;

    private NewMenuView Open(string file, float height = 800)
    {
        var path = Path.Combine(Folders.Persistent, "menu.json");
        Directory.CreateDirectory(Folders.Persistent);
        File.WriteAllText(path, file);
        // The menu stays inactive until Init has given it the controller and the file, so it
        // doesn't come to life without them. The file is written before that.
        var home = new SceneObject("menu", _root) { Active = false };
        // The width follows the parent and the height is fixed, which lets a test choose how much
        // room the rows have.
        var menu = home.Add<NewMenuView>(view => (view.Anchor, view.DesignSize) = ([AnchorRule.BOTH_SIDE, AnchorRule.CENTER], new(0, height)));
        menu.Init(_settings, MenuBuilder.Instance, path);
        home.Active = true;
        menu.Open();
        _stage.Step(20);
        return menu;
    }

    private void Note(LogLevel level, string line, string stack)
    {
        // Lines of other levels are dropped, so counts in the tests are counts of errors.
        if (level == LogLevel.Error)
            _errors.Add(line);
    }

    private sealed class Settings : MenuControllerBase
    {
        private float _level;

        public bool On { get; set; }
        /// <summary>
        /// Goes up only when a control writes through the parameter, not when a test sets On
        /// itself.
        /// </summary>
        public int Writes { get; private set; }
        public List<string> Told { get; } = [];
        public override float DefaultItemHeight => 54;
        public override float DefaultSectionHeaderHeight => 0;
        public override bool UseDefaultRootTitleBar => false;
        public override string GetMenuSectionHeaderPath => "SectionHeader";

        protected override void InitParameters()
        {
            BoolParameters = new()
            {
                ["on"] = new(() => On, value =>
                {
                    Writes++;
                    On = value;
                }),
            };
            FloatParameters = new()
            {
                ["level"] = new(() => _level, value =>
                {
                    Told.Add("value");
                    _level = value;
                }),
            };
            // The actions write into the same list as the setter of "level", which makes their
            // order against the values visible.
            MenuActions = new() { ["SliderStopped"] = _ => Told.Add("SliderStopped"), ["SliderEnded"] = _ => Told.Add("SliderEnded") };
        }

        protected override void SaveStates() { }
    }
}
