/*
 * Builds the scene objects of the night card and hands them to the controls that fill them later.
 * AddConditions is the way in: it lays out title, tabs and a content area, has AddStargazing and
 * AddWeather put a page each into that area, and adds the card's control last, with references to
 * them. An hour of the weather list is a template of its own, which AddWeather loads by its
 * resource path and Hour builds. Several sizes and texts set here are starting values that the
 * controls replace at run time.
 */
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The card with the conditions of a night.</summary>
internal static class ConditionTemplates
{
    /// <summary>
    /// Four rows of 28 make a page of 112 points; a bar of 104 centred there leaves 4 above and 4
    /// below. FigureLeft clears the 8 points of the bar by 16.
    /// </summary>
    private const float Margin = 20, BarWidth = 8, BarHeight = 104, FigureLeft = 24, FigureWidth = 80, RowHeight = 28, TabHeight = 36;

    public static StargazingConditionControl AddConditions(this SceneObject parent)
    {
        var home = new SceneObject("conditions", parent);
        home.AddShape("card", "round-16", "CardColor");
        var title = home.AddText("title", "", before: text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 20);
            text.BorderMin = new(Margin, 0);
            text.BorderMax = new(Margin, 16);
        });
        var tabs = home.AddTabs("pages", it => (it.BorderMin, it.BorderMax) = (new(Margin, 0), new(Margin, 12)));
        // Begins 12 + 36 + 8 = 56 points down, below the page tabs. Init hides it unless there are
        // several days.
        var days = home.AddTabs("days", it => (it.BorderMin, it.BorderMax) = (new(Margin, 0), new(Margin, 12 + TabHeight + 8)));
        // The upper border of 0 is provisional: Init sets it by the number of tab rows.
        var pages = home.AddFilling<Control>("content", it => (it.BorderMin, it.BorderMax) = (new(Margin), new(Margin, 0)));
        var (stargazing, weather) = (AddStargazing(pages.SceneObject), AddWeather(pages.SceneObject));
        weather.SceneObject.Active = false;
        // Comes after its children, since OnCreate reads the title and the tabs. The Margin handed
        // over is 12 and not the 20 of this class.
        return home.Add<StargazingConditionControl>(its =>
        {
            (its.Anchor, its.BorderMin, its.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(Margin, 0), new(Margin, 0));
            (its.Title, its.PageTabControl, its.DateArrayTabControl) = (title, tabs, days);
            (its.Pages, its.StargazingPage, its.WeatherPage) = (pages, stargazing, weather);
            (its.PageHeight, its.TabHeight, its.Margin) = (4 * RowHeight, TabHeight, 12);
        });
    }

    private static StargazingPage AddStargazing(SceneObject pages)
    {
        var page = pages.AddFilling<StargazingPage>("stargazing");
        var index = page.SceneObject.AddFilling<IndexControl>("index").SceneObject;
        index.AddShape("track", "round-4", "TrackColor", Bar);
        // Bar runs first for the width and the left edge; then the anchor goes to the bottom, so
        // that the fill grows upwards. The border of (112 - 104) / 2 = 4 is where a centred track
        // ends in a page of 112 points. IndexControl later changes the height alone.
        var fill = index.AddShape("fill", "round-4", "TextColor", it =>
        {
            Bar(it);
            it.Anchor = [MIN_SIDE, MIN_SIDE];
            it.BorderMin = new(0, ((4 * RowHeight) - BarHeight) / 2);
        });
        var figure = index.AddText("figure", "", sizeTag: "HeadlineSize", before: text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [MIN_SIDE, MAX_SIDE];
            text.DesignSize = new(FigureWidth, 34);
            text.BorderMin = new(FigureLeft, 0);
            text.BorderMax = new(0, 18);
        });
        (index.Get<IndexControl>()!.Fill, index.Get<IndexControl>()!.IndexText, index.Get<IndexControl>()!.BarHeight) = (fill, figure, BarHeight);
        page.IndexControl = index.Get<IndexControl>()!;
        // Begins at 54, just under the figure, which takes 18 to 52. StargazingPage shows it while
        // the cloudiness is unknown and the index is above 0.
        page.ConditionText = page.SceneObject.AddText("condition", "%%STARGAZING_IF_CLEAR%%", "SecondaryTextColor", "CaptionSize", text =>
        {
            text.Anchor = [MIN_SIDE, MAX_SIDE];
            text.DesignSize = new(FigureWidth, 48);
            text.BorderMin = new(FigureLeft, 0);
            text.BorderMax = new(0, 54);
            text.Multiline = true;
        });
        // StargazingPage matches these with its descriptions and values by position; a fifth row
        // would run past the end of both.
        page.Rows = [.. Enumerable.Range(0, 4).Select(i => AddRow(page.SceneObject, i))];
        return page;

        static void Bar(Sprite9 it) => (it.Anchor, it.DesignSize) = ([MIN_SIDE, CENTER], new(BarWidth, BarHeight));
    }

    private static StargazingInfoItem AddRow(SceneObject page, int index)
    {
        var row = new SceneObject("row" + index, page);
        var name = row.AddText("name", "", "SecondaryTextColor", before: text => text.MinCharacterSize = StargazingInfoItem.SmallestSize);
        var value = row.AddText("value", "", before: text =>
            (text.HorizontalAlignment, text.MinCharacterSize) = (HorizontalAlignment.Right, StargazingInfoItem.SmallestSize));
        return row.Add<StargazingInfoItem>(its =>
        {
            its.Anchor = [BOTH_SIDE, MAX_SIDE];
            its.DesignSize = new(0, RowHeight);
            its.BorderMin = new(FigureLeft + FigureWidth + 12, 0);
            its.BorderMax = new(0, index * RowHeight);
            its.TextDescription = name;
            its.Value = value;
        });
    }

    private static WeatherPage AddWeather(SceneObject pages) => pages.AddFilling<WeatherPage>("weather", it =>
        (it.Dimension, it.FloatingHeader, it.ItemTemplate) = (ListControl.Horizontal, false, Resources.Load<Template>("Templates/Tonight/WeatherHour")));

    /// <summary>
    /// The path has to equal the one that AddWeather loads.
    /// </summary>
    [Resource("Templates/Tonight/WeatherHour")]
    private static void Hour(SceneObject root)
    {
        var time = AddLine("time", "SecondaryTextColor", "CaptionSize", 8);
        var icon = root.AddIcon("icon", "cloud", before: it => (it.Anchor, it.BorderMax) = ([CENTER, MAX_SIDE], new(0, 40)));
        var temperature = AddLine("temperature", "TextColor", "TextSize", 76);
        var dash = AddLine("dash", "SecondaryTextColor", "TextSize", 42);
        dash.Text = "–";
        root.Add<WeatherConditionItem>(its =>
        {
            (its.Anchor, its.DesignSize) = ([MIN_SIDE, BOTH_SIDE], new(64, 0));
            (its.TimeText, its.Icon, its.TemperatureText, its.Dash) = (time, icon, temperature, dash);
        });

        SpriteText AddLine(string name, string color, string size, float top) => root.AddText(name, "", color, size, text =>
            (text.Anchor, text.DesignSize, text.BorderMax, text.HorizontalAlignment) =
                ([BOTH_SIDE, MAX_SIDE], new(0, 20), new(0, top), HorizontalAlignment.Center));
    }
}
