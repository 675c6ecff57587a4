/*
 * Builds by code the four screens on which a place is chosen, and the rows of the city and time
 * zone lists. A method with a Resource attribute fills the root it is given for that path; the
 * screens make their visible parts first, then the control and the panel that refer to them. The
 * Add helpers make single parts, some for more than one screen. Anchors are given as across, then
 * up; BorderMax counts from the right and the top, BorderMin from the left and the bottom, and a
 * stretched direction has the size 0.
 */
using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>The screens on which a place is chosen.</summary>
internal static class LocationTemplates
{
    /// <summary>
    /// The paths of the screens end in the nameof of their panel class, so renaming such a class
    /// also changes the path of its screen.
    /// </summary>
    private const string Panels = "Templates/Panels/";
    private const string Rows = "Templates/Interface/ListItems/Location/";
    private const float Side = MenuTemplates.Side;
    /// <summary>
    /// Where the content begins below the title. The lists start another FieldHeight + 12 = 56
    /// lower, under the search field.
    /// </summary>
    private const float Top = PanelParts.ContentTop + PanelParts.TitleRow;
    private const float RowHeight = 54;
    private const float FieldHeight = 44;
    /// <summary>
    /// The button from AddDone is 40 high and stands 12 above the bottom, so this leaves 64 - 40 -
    /// 12 = 12 free over it. The city list and the scrolled form end here: change the button and
    /// this together.
    /// </summary>
    private const float DoneRow = 64;

    [Resource(Panels + nameof(LocationPickPanel))]
    [Resource("Templates/Interface/Location/LocationPanel")]
    private static void Pick(SceneObject root)
    {
        var room = root.AddPanelColumn();
        var title = room.AddTitle();
        var home = room.AddFilling<Control>("content", content => content.BorderMax = new(0, Top)).SceneObject;
        var info = AddInfo(home);
        var ways = new SceneObject("ways", home);
        // The rows stand at 0, 54 and 108. The first two have a line below them and the last has
        // none, so another choice has to change "i < 2" as well as the indices used below.
        var buttons = new[] { ("current", "locate"), ("search", "search"), ("coordinates", "globe") }
            .Select((it, i) => AddChoice(ways, it.Item1, it.Item2, i * RowHeight, i < 2)).ToArray();
        // Three rows make a height of 3 * 54 = 162. The upper border is the height of the info
        // card plus SpaceAbove, so the card has to be built before this.
        var pick = ways.Add<LocationPickControl>(it =>
        {
            (it.Anchor, it.DesignSize, it.BorderMax) =
                ([BOTH_SIDE, MAX_SIDE], new(0, buttons.Length * RowHeight), new(0, info.DesignSize.Y + LocationPickControl.SpaceAbove));
            (it.LocationInfo, it.CurrentLocation, it.SearchLocation, it.ManualCoordinates) = (info, buttons[0], buttons[1], buttons[2]);
        });
        root.Add<LocationPickPanel>(panel => (panel.Anchor, panel.Title, panel.LocationPickControl) = ([BOTH_SIDE, BOTH_SIDE], title, pick));
    }

    [Resource(Panels + nameof(LocationSearchPanel))]
    private static void Search(SceneObject root)
    {
        var room = root.AddPanelColumn();
        var title = room.AddTitle();
        var (field, cancel, animator) = AddSearch(room);
        var save = AddDone(room);
        var list = room.AddFilling<LocationList>("cities", it =>
        {
            (it.BorderMax, it.BorderMin, it.FloatingHeader, it.EditText) = (new(0, Top + FieldHeight + 12), new(0, DoneRow), false, field);
            (it.ListItemTemplate, it.CheckMarkTemplate) =
                (Resources.Load<Template>(Rows + "City"), Resources.Load<Template>("Templates/Interface/Menu/Icons/CheckMark"));
        });
        var (nothing, coordinates) = AddOtherWay(room);
        // In its OnCreate the control reaches its parts with "?." and subscribes to those it has
        // by then. A part forgotten here therefore raises no error: what it should do just does
        // not happen.
        var control = new SceneObject("search", root).Add<LocationSearchControl>(it =>
        {
            it.EditText = field;
            it.Cancel = cancel;
            it.Animator = animator;
            it.LocationList = list;
            it.SaveButton = save;
            it.NothingFound = nothing;
            it.Coordinates = coordinates;
        });
        root.Add<LocationSearchPanel>(panel => (panel.Anchor, panel.Title, panel.SearchControl) = ([BOTH_SIDE, BOTH_SIDE], title, control));
    }

    [Resource(Panels + nameof(LocationTimezonePanel))]
    private static void Timezones(SceneObject root)
    {
        var room = root.AddPanelColumn();
        var title = room.AddTitle();
        var (field, cancel, animator) = AddSearch(room);
        // The list itself shows and hides this text whenever it filters; in the city search the
        // control does so.
        var nothing = AddNothingFound(room, "%%LOCATION_TIMEZONE_EMPTY%%");
        // A click on a row is already the whole choice, so there is no button to keep a row free
        // for at the bottom.
        var list = room.AddFilling<LocationTimezoneList>("zones", it =>
        {
            it.NothingFound = nothing;
            (it.BorderMax, it.MaxInset, it.FloatingHeader, it.EditText) = (new(0, Top + FieldHeight + 12), InterfaceScript.ListInset, false, field);
            (it.HeaderTemplate, it.ItemTemplate) = (Resources.Load<Template>("Templates/Interface/SectionHeader"), Resources.Load<Template>(Rows + "Zone"));
        });
        var control = new SceneObject("zones", root)
            .Add<LocationTimezoneControl>(it => (it.EditText, it.Cancel, it.Animator, it.TimezoneList) = (field, cancel, animator, list));
        root.Add<LocationTimezonePanel>(panel => (panel.Anchor, panel.Title, panel.TimezoneControl) = ([BOTH_SIDE, BOTH_SIDE], title, control));
    }

    [Resource(Panels + nameof(LocationCoordinatePanel))]
    private static void Coordinates(SceneObject root)
    {
        const float ErrorHeight = 36;
        var room = root.AddPanelColumn();
        var title = room.AddTitle();
        var form = new SceneObject("form", room);
        var entry = CoordinateTemplates.AddEntry<NxProCoordinateValidatorDMS>(form, 0);
        var error = form.AddText("error", "", "AlertRequiredField", "CaptionSize", text =>
        {
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.Multiline = true;
            text.DesignSize = new(0, ErrorHeight);
            text.BorderMin = new(Side, 0);
            text.BorderMax = new(Side, entry.DesignSize.Y - 8);
        });
        // The error text begins 8 inside the lower end of the entry, and the zone begins where the
        // text ends. With an entry of 200 the text goes from 192 to 228, and the zone starts at
        // 200 + 36 - 8 = 228. This room is kept while the text is empty too.
        var zone = AddZone(form, entry.DesignSize.Y + ErrorHeight - 8);
        // The scroll takes one control of a known height, and this one holds the entry, the error
        // and the zone. In the same example it is 228 + 108 + 12 = 348 high.
        var whole = form.Add<Control>(it => (it.Anchor, it.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, zone.BorderMax.Y + zone.DesignSize.Y + 12)));

        // In a low window it passes above the button.
        room.AddFilling<DynamicLayoutList>("scroll", it => (it.BorderMax, it.BorderMin, it.Controls) = (new(0, Top), new(0, DoneRow), [whole]));
        var save = AddDone(room);
        var control = new SceneObject("coordinates", root)
            .Add<LocationCoordinateControl>(it => (it.Coordinates, it.TimeZone, it.SaveButton, it.SaveText) = (entry, zone, save, error));
        root.Add<LocationCoordinatePanel>(panel => (panel.Anchor, panel.Title, panel.CoordinatesControl) = ([BOTH_SIDE, BOTH_SIDE], title, control));
    }

    [Resource(Rows + "City")]
    private static void City(SceneObject root) => root.AddMenuRow<MenuRow>();

    /// <summary>
    /// LocationTimezoneList looks for this text by the name "UTC", so both have to agree. The width
    /// of 80 holds only until the list fits it to the offset it shows.
    /// </summary>
    [Resource(Rows + "Zone")]
    private static void Zone(SceneObject root) => root.AddMenuRow<MenuRow>(row =>
        row.CellContainer!.SceneObject.AddText("UTC", "", "SecondaryTextColor",
            before: text => (text.Anchor, text.DesignSize) = ([MAX_SIDE, BOTH_SIDE], new(80, 0))));

    private static LocationInfo AddInfo(SceneObject home)
    {
        const float LineHeight = 28;
        const float Inside = 16;
        var card = home.AddShape("info", "round-16", "CardColor").SceneObject;
        var title = card.AddText("title", "", before: text =>
        {
            text.Font = InterfaceFonts.Bold;
            text.Anchor = [BOTH_SIDE, MAX_SIDE];
            text.DesignSize = new(0, 24);
            text.BorderMin = new(Inside, 0);
            text.BorderMax = new(Inside, Inside);
        });
        var lines = new LocationInfoLine[4];
        for (var i = 0; i < lines.Length; i++)
        {
            // Under the inset of 16 the title takes 24 and a gap of 8, so the lines begin at 48,
            // 76, 104 and 132.
            var top = Inside + 32 + (i * LineHeight);
            var line = new SceneObject($"line{i}", card);
            var left = line.AddText("left", "", "SecondaryTextColor");
            var right = line.AddText("right", "",
                before: text => (text.HorizontalAlignment, text.MinCharacterSize, text.BorderMin) = (HorizontalAlignment.Right, 13, new(120, 0)));
            lines[i] = line.Add<LocationInfoLine>(it =>
            {
                it.Anchor = [BOTH_SIDE, MAX_SIDE];
                it.DesignSize = new(0, LineHeight);
                it.BorderMin = new(Inside, 0);
                it.BorderMax = new(Inside, top);
                it.Left = left;
                it.Right = right;
            });
        }

        // 16 + 32 + 4 * 28 + 12 = 172. Pick reads it back from DesignSize to place the choices
        // under the card.
        var height = Inside + 32 + (lines.Length * LineHeight) + 12;
        return new SceneObject("place", home).Add<LocationInfo>(info =>
        {
            // The card was built under "home" because its title and lines had to exist before the
            // fields below could take them. As a child of the control it now moves with it.
            card.SetParent(info.SceneObject);
            (info.Anchor, info.DesignSize, info.BorderMin, info.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, height), new(Side, 0), new(Side, 0));
            // Only the title between its insets: 2 * 16 + 24 = 56.
            info.ShortHeight = (2 * Inside) + 24;
            info.Title = title;
            info.TimeZone = lines[0];
            info.Latitude = lines[1];
            info.Longitude = lines[2];
            info.Elevation = lines[3];
        });
    }

    /// <summary>A row that shows a check mark while it is the one in force.</summary>
    private static ButtonDisabled AddChoice(SceneObject home, string name, string icon, float top, bool hasLine)
    {
        var row = new SceneObject(name, home);
        // Each look is a whole row with its own icon, title and mark, for they differ in more than
        // colour: the disabled one has a check mark where the others have an arrow, as the choice
        // in force is the one that cannot be pressed. The title thus exists three times under one
        // name.
        foreach (var look in new[] { "normal", "pressed", "disabled" })
        {
            var filling = row.AddFilling<Sprite>(look, sprite =>
            {
                sprite.ShowPlain();
                (sprite.ColorTag, sprite.Alpha) = ("ButtonPressedColor", 1);
            }).SceneObject;
            // The other two looks give the default value in place of the tagged colour, so that
            // only a pressed row takes on ButtonPressedColor. Their sprite still has to be there,
            // since the icon, the title and the mark are its children.
            if (look != "pressed")
                filling.Get<Sprite>()!.GetFinalColor = () => default;
            filling.AddIcon("icon", icon, before: sprite => (sprite.Anchor, sprite.BorderMin) = ([MIN_SIDE, CENTER], new(Side, 0)));
            filling.AddText("title", "", before: text => (text.BorderMin, text.BorderMax, text.MinCharacterSize) = (new(60, 0), new(60, 0), 13));
            filling.AddIcon("mark", look == "disabled" ? "check" : "chevron-right", look == "disabled" ? "AccentColor" : "SecondaryTextColor",
                before: sprite => (sprite.Anchor, sprite.BorderMax) = ([MAX_SIDE, CENTER], new(Side, 0)));
        }

        // It begins at 60, where the title does, and not under the icon; with the border set to
        // default it runs to the right edge.
        if (hasLine)
            row.AddLine("line", MIN_SIDE, 60).BorderMax = default;
        return row.Add<ButtonDisabled>(button => (button.Anchor, button.DesignSize, button.BorderMax, button.MouseControl) =
            ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight), new(0, top), true));
    }

    /// <summary>
    /// Shared by the cities and the time zones. As built, the field and Cancel end at the same
    /// distance from the right in the same row, and so overlap; the animator gets both, to part
    /// them.
    /// </summary>
    private static (EditText, Button, LocationSearchAnimator) AddSearch(SceneObject room)
    {
        const float CancelWidth = 100;
        var field = Resources.Load<Template>("Templates/Interface/TextField")!.Create(room).Get<EditText>()!;
        (field.Anchor, field.DesignSize, field.BorderMin, field.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, FieldHeight), new(Side, 0), new(Side, Top));
        field.MaxCharacters = SearchTemplates.MostLetters;
        var cancel = Resources.Load<Template>("Templates/Interface/QuietButton")!.Create(room).Get<Button>()!;
        (cancel.Anchor, cancel.DesignSize, cancel.BorderMax) = ([MAX_SIDE, MAX_SIDE], new(CancelWidth, FieldHeight), new(Side, Top));
        // Two right borders for the field: Side alone gives it the full width, while Side + 100 +
        // 8 leaves room for Cancel and a gap of 8.
        var animator = new SceneObject("animator", room)
            .Add<LocationSearchAnimator>(it => (it.EditText, it.Cancel, it.EditBorder) = (field, cancel, new(Side, Side + CancelWidth + 8)));
        return (field, cancel, animator);
    }

    /// <summary>
    /// Lies where the lists begin and starts out hidden, until the list or the control finds no
    /// rows. The text takes 72 whatever the height is, so a greater height leaves room below it for
    /// something else.
    /// </summary>
    private static Control AddNothingFound(SceneObject room, string text, float height = 72)
    {
        var nothing = room.AddFilling<Control>("nothing", home => (home.Anchor, home.DesignSize, home.BorderMin, home.BorderMax) =
            ([BOTH_SIDE, MAX_SIDE], new(0, height), new(Side, 0), new(Side, Top + FieldHeight + 12)));
        nothing.SceneObject.AddText("text", text, "SecondaryTextColor", before: it =>
            (it.Anchor, it.DesignSize, it.Multiline, it.HorizontalAlignment) = ([BOTH_SIDE, MAX_SIDE], new(0, 72), true, HorizontalAlignment.Center));

        // The empty list lies there too.
        (nothing.SceneObject.LocalPosition, nothing.SceneObject.Active) = (new(0, 0, -10), false);
        return nothing;
    }

    /// <summary>
    /// 72 for the text and 40 for the button make 112. The button is held at the bottom of that
    /// area, so the two do not overlap, and as a child of it the button comes and goes with the
    /// text.
    /// </summary>
    private static (Control, Button) AddOtherWay(SceneObject room)
    {
        const float ButtonHeight = 40;
        var nothing = AddNothingFound(room, "%%LOCATION_SEARCH_EMPTY%%", 72 + ButtonHeight);
        var made = Resources.Load<Template>("Templates/Interface/Button")!.Create(nothing.SceneObject);
        made.Name = "coordinates";
        var button = made.Get<Button>()!;
        (button.Anchor, button.DesignSize) = ([CENTER, MIN_SIDE], new(240, ButtonHeight));
        return (nothing, button);
    }

    private static ButtonDisabled AddDone(SceneObject room)
    {
        var made = Resources.Load<Template>("Templates/Interface/Button")!.Create(room);
        made.Name = "done";
        // The template is the one AddOtherWay uses, but taken as ButtonDisabled: the city search
        // sets Enabled on it as a choice comes and goes.
        var button = made.Get<ButtonDisabled>()!;
        (button.Anchor, button.DesignSize, button.BorderMin, button.BorderMax) = ([BOTH_SIDE, MIN_SIDE], new(0, 40), new(Side, 12), new(Side, 0));
        return button;
    }

    /// <summary>
    /// Two rows of 54, one under the other: a label with a switcher, and a button across the full
    /// width that carries the texts of the zone.
    /// </summary>
    private static LocationCoordinateTimeZone AddZone(SceneObject room, float top)
    {
        var home = new SceneObject("zone", room);
        var first = new SceneObject("automatic", home)
            .Add<Control>(row => (row.Anchor, row.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight))).SceneObject;
        // The 80 at the right stay free for the switcher.
        var label = first.AddText("title", "",
            before: text => (text.BorderMin, text.BorderMax, text.Multiline, text.MinCharacterSize) = (new(Side, 0), new(80, 0), true, 13));
        var switcher = Resources.Load<Template>("Templates/Interface/Switcher")!.Create(first).Get<Switcher>()!;
        (switcher.Anchor, switcher.BorderMax) = ([MAX_SIDE, CENTER], new(Side, 0));
        first.AddLine("line", MIN_SIDE, Side).BorderMax = default;

        var second = new SceneObject("choose", home);
        second.AddFilling<Control>("normal");
        second.AddFilling<Sprite>("pressed", look =>
        {
            look.ShowPlain();
            look.ColorTag = "ButtonPressedColor";
        });
        var button = second.Add<Button>(row => (row.Anchor, row.DesignSize, row.BorderMax, row.MouseControl) =
            ([BOTH_SIDE, MAX_SIDE], new(0, RowHeight), new(0, RowHeight), true));
        var title = second.AddText("title", "", before: text => (text.BorderMin, text.MinCharacterSize) = (new(Side, 0), 13));
        // The name goes from 8 to 28, date and time from 30 to 50, all within the row of 54. The
        // 52 at the right stay free for the arrow, and the date ends at 100, which leaves 100 - 52
        // = 48 for the time.
        var name = Right("name", 8, "TextColor", "TextSize", 52);
        var date = Right("date", 30, "SecondaryTextColor", "CaptionSize", 100);
        var time = Right("time", 30, "SecondaryTextColor", "CaptionSize", 52);
        second.AddIcon("more", "chevron-right", "SecondaryTextColor", before: sprite => (sprite.Anchor, sprite.BorderMax) = ([MAX_SIDE, CENTER], new(Side, 0)));
        // Coordinates adds this height of 2 * 54 = 108 to the upper border to get the height of
        // the form, so both have to be set here.
        return home.Add<LocationCoordinateTimeZone>(it =>
        {
            (it.Anchor, it.DesignSize, it.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, 2 * RowHeight), new(0, top));
            it.SwitcherText = label;
            it.TimezoneText = title;
            it.TimezoneName = name;
            it.DateText = date;
            it.TimeText = time;
            (it.TimezoneSwitcher, it.TimezoneButton) = (switcher, button);
        });

        // Aligned to the right, a text of any length ends at the same border; the first 120 from
        // the left are left to the title.
        SpriteText Right(string part, float y, string color, string size, float right) => second.AddText(part, "", color, size, text =>
        {
            (text.Anchor, text.DesignSize, text.HorizontalAlignment, text.MinCharacterSize) =
                ([BOTH_SIDE, MAX_SIDE], new(0, 20), HorizontalAlignment.Right, 13);
            (text.BorderMin, text.BorderMax) = (new Vector2(120, 0), new(right, y));
        });
    }
}
