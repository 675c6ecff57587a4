/*
 * Tests the help menu and its lists by opening navigation states and reading the panel that is
 * then on top. xUnit makes a new instance for each test, so none of them shares its screens with
 * another. The helpers Rows and Press look at what is shown at that moment, so a panel must be
 * open and settled before they are called.
 */
using Ostrel.NoctovaPro;
using Xunit;

namespace Ostrel.Tests;

public sealed class HelpPanelTests : IDisposable
{
    /// <summary>
    /// Being static, it is set before the instance field below reads it to decide whether anything
    /// is drawn.
    /// </summary>
    private static readonly string? _pictures = Environment.GetEnvironmentVariable("PICTURES");
    private readonly Screens _screens = new(draw: _pictures != null);

    public void Dispose() => _screens.Dispose();

    [Fact]
    public void A_question_folds_open_and_shut()
    {
        _screens.Open(new HelpMenuState(NavigationSource.Menu));
        Save("menu");
        Press("Questions and answers");
        Assert.Equal((10, 0), Rows());
        Save("questions");
        Press("Where have the stars gone?");
        Assert.Equal((10, 1), Rows());
        Save("answer");
        // The second question folds the first one shut, so the count stays at 1 instead of rising
        // to 2; pressing it again brings 0.
        Press("Do I need the internet?");
        Assert.Equal((10, 1), Rows());
        Press("Do I need the internet?");
        Assert.Equal((10, 0), Rows());
    }

    /// <summary>One panel serves all lists, and each way back leads to the one before.</summary>
    [Fact]
    public void Each_list_opens_with_its_own_rows()
    {
        // HOWTO_SKY comes a second time after the 30 rows of the glossary, so rows left over from
        // a longer list would show as a wrong count.
        foreach (var (list, rows) in new[] { ("HOWTO_SKY", 6), ("HOWTO_TIME", 4), ("HOWTO_KEYS", 5), ("menuGlossary", 30), ("HOWTO_SKY", 6) })
        {
            _screens.Open(new HelpPageState(NavigationSource.Menu, list));
            var page = Assert.IsType<HelpPage>(_screens.Navigation.TopPanel);
            Assert.Equal((rows, Localization.Localize(list)), (((NewMenuList)page.CurrentTab!.Content!).ItemCount(0), page.MenuBar!.TitleText!.Text));
            Save(list);
        }
    }

    [Fact]
    public void A_list_begins_at_the_top_and_comes_back_as_it_was_left()
    {
        var opened = _screens.Open(new HelpPageState(NavigationSource.Menu, "menuGlossary"));
        List().ScrollToPos(200, animated: false, discrete: false);
        _screens.Stage.Step(2);
        _screens.Open(new HelpPageState(NavigationSource.Menu, "HOWTO_SKY"));
        // Going back to the state opened first restores its position of 200, while the new state
        // opened further down for the same list begins at 0.
        _screens.Navigation.Back(opened);
        _screens.Settle();
        Assert.Equal(200, List().ScrollPosition);
        _screens.Navigation.Back();
        _screens.Settle();
        _screens.Open(new HelpPageState(NavigationSource.Menu, "menuGlossary"));
        Assert.Equal(0, List().ScrollPosition);

        ListControl List() => (ListControl)((MenuBase)_screens.Navigation.TopPanel!).CurrentTab!.Content!;
    }

    /// <summary>Its questions take two lines in a narrow window, and no more than one again in a wide one.</summary>
    [Fact]
    public void Rows_are_as_high_as_the_window_asks_for()
    {
        _screens.Open(new HelpPageState(NavigationSource.Menu, "HELP_FAQ"));
        var list = (NewMenuList)((MenuBase)_screens.Navigation.TopPanel!).CurrentTab!.Content!;
        // The tuple is evaluated from left to right, so the first height is read before In narrows
        // the window.
        var (wide, narrow) = (list.Height, In(360));
        Assert.True(narrow > wide);
        Assert.Equal(wide, In(1280));

        float In(int width)
        {
            _screens.Stage.Resize(width, 800);
            _screens.Stage.Step(20);
            return list.Height;
        }
    }

    /// <summary>Questions and answers in view.</summary>
    private (int Questions, int Answers) Rows()
    {
        var rows = ((ListControl)((MenuBase)_screens.Navigation.TopPanel!).CurrentTab!.Content!).VisibleItems.Values.OfType<ListItem>().ToList();
        // An answer is the Comment of its question's row and no row of its own, which is why the
        // first number stays at 10. A null Comment counts as shut.
        return (rows.Count, rows.Count(row => row.Comment?.Length > 0));
    }

    private void Press(string title)
    {
        var rows = new List<ListItem>();
        SceneObject.FindAll(rows);
        // The search can also find rows that aren't shown, so only active ones count; First throws
        // if no title matches.
        var row = rows.First(row => row.Title == title && row.SceneObject.ActiveInHierarchy);
        Assert.NotNull(row.OnButtonClick);
        row.OnButtonClick(row);
        _screens.Settle();
        _screens.Stage.Step(30);
    }

    private void Save(string name)
    {
        if (_pictures != null)
            File.WriteAllBytes(Path.Combine(_pictures, $"help-{name}.png"), _screens.Stage.Picture().Encode(PictureFormat.Png));
    }
}
