/*
 * Builds the set of tutorials that ExperienceProvider loads, in the order in which they are listed
 * here. Each entry has a tag, a restriction and one picture for each step, with null where a step
 * has none. The three helpers draw these pictures as small copies of buttons, and
 * InstructionsListItem places them before the text.
 */
namespace Ostrel.NoctovaPro;

/// <summary>What the program teaches, beginning with what it is there for. Each step shows the control that it speaks of.</summary>
internal static class TutorialSet
{
    /// <summary>
    /// Has to equal the path that ExperienceProvider puts together from ExperiencePath and its own
    /// SetName.
    /// </summary>
    [Resource(ExperienceProvider.ExperiencePath + "/Experience_android")]
    private static Experience Build()
    {
        var (search, calendar, menu) = (Word("search", "MAIN_BAR_SEARCH"), Word("calendar", "MAIN_BAR_CALENDAR"), Word("menu", "MAIN_BAR_MENU"));
        var (target, bell) = (Button("view-in-sky"), Button("bell"));
        const Tutorial.Restriction Free = Tutorial.Restriction.None, Sensors = Tutorial.Restriction.Orvid_Sensors;
        // TutorialDeeds knows the tags and the positions of the steps: ("Tutorial01", 0) is the
        // step with the search button. Whoever renames a tag or moves a step must change it there
        // as well, or the guide no longer goes on by itself.
        return new(
        [
            new("Tutorial07", Free, null, null, Button("now", "AccentColor")),
            new("Tutorial02", Free, null, null),
            new("Tutorial01", Free, search, null, target),
            new("Tutorial06", Free, Button("location"), Button("star")),
            new("Tutorial09", Free, null, null, null),
            new("Tutorial10", Free, null, bell, null),
            new("Tutorial11", Free, Word("telescope", "MAIN_BAR_TONIGHT"), null, null),
            new("Tutorial13", Free, calendar, null, null),
            new("Tutorial08", Free, null, null),
            new("Tutorial12", Free, menu, null),
            new("Tutorial03", Sensors, null, Round("compass"), null),
            new("Tutorial04", Sensors, Round("compass"), Round("camera-view")),
            new("Tutorial05", Sensors, Round("compass"), null),
        ]);
    }

    private static Template Button(string icon, string color = "IconColor") => new(icon, root =>
    {
        root.AddShape("surface", "round-8", "ButtonColor");
        root.AddIcon("icon", icon, color);
        // The row reads this size to place its text: 60 + 40 + 12 puts the beginning at 112.
        root.Add<Control>(picture => picture.DesignSize = new(40));
    });

    /// <summary>One of the main buttons.</summary>
    private static Template Word(string icon, string word) => new(icon, root =>
    {
        root.AddShape("surface", "round-12", "ButtonColor");
        // The heights add up to the 48 of the picture: 5 free, 22 of icon, 18 of word and 3 free
        // below.
        root.AddIcon("icon", icon, "TextColor", 22, picture => (picture.Anchor, picture.BorderMax) = ([AnchorRule.CENTER, AnchorRule.MAX_SIDE], new(0, 5)));
        root.AddText("word", $"%%{word}%%", sizeTag: "CaptionSize", before: text =>
        {
            text.Anchor = [AnchorRule.BOTH_SIDE, AnchorRule.MIN_SIDE];
            // The width comes from the anchors and borders, 92 - 4 - 4 = 84, so only the height
            // counts here.
            text.DesignSize = new(0, 18);
            text.BorderMin = new(4, 3);
            text.BorderMax = new(4, 0);
            text.HorizontalAlignment = HorizontalAlignment.Center;
            text.MinCharacterSize = 12;
        });
        root.Add<Control>(picture => picture.DesignSize = new(92, 48));
    });

    /// <summary>A face of the round button.</summary>
    private static Template Round(string icon) => new(icon, root =>
    {
        root.AddShape("surface", "round-24", "ButtonColor");
        root.AddIcon("icon", icon, "AccentColor", 28);
        root.Add<Control>(picture => picture.DesignSize = new(48));
    });
}
