/*
 * Builds the whole entry in code and returns its CoordinateControl, which still needs SetState to
 * get titles, hints and handlers. AddEntry makes the tabs, then has AddLine make each line with
 * its fields, validators and two sections, and finally hands everything to the control. AddLine
 * works from the inside out, as a section needs its validator and a line needs its sections. The
 * fields are also gathered in two flat lists, whose order CoordinateControl relies on.
 */
using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The entry of coordinates: tabs for the way of writing, and below them latitude, longitude and height.</summary>
public static class CoordinateTemplates
{
    private const float Side = 20;
    private const float FieldHeight = 44;
    private const float TitleHeight = 24;
    /// <summary>
    /// 24 + 44 + 12 = 80 points, the last 12 being the gap below the fields.
    /// </summary>
    private const float LineHeight = TitleHeight + FieldHeight + 12;
    private const float TabHeight = 36;

    // Both coordinates may be pasted into one field, with words around them.
    private const int MostLetters = 200;

    // The lowest shore and the highest summit, also in feet.
    private static readonly Vector2 _heights = new(-1_500, 30_000);

    /// <param name="top">In points.</param>
    /// <typeparam name="T">Looks after degrees, minutes and seconds.</typeparam>
    public static CoordinateControl AddEntry<T>(SceneObject room, float top) where T : CoordinateValidatorDMS, new()
    {
        var home = new SceneObject("entry", room);
        var tabs = Resources.Load<Template>("Templates/Interface/Tabs")!.Create(home).Get<AnimatedTabControl>()!;
        (tabs.Anchor, tabs.DesignSize, tabs.BorderMin, tabs.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, TabHeight), new(Side, 0), new(Side, 0));

        // AddLine appends to these as it goes, so the order of the names below fixes the indexes:
        // three decimals, and seven parts with the longitude's degrees at 3 and the height last.
        var (decimals, parts) = (new List<EditText>(), new List<EditText>());
        // The lines start at 48, 128 and 208 points, and the entry is 288 high. A new line would
        // have to change the factor 3 there too.
        var lines = new[] { ("latitude", 90f), ("longitude", 180f), ("elevation", 0f) }.Select((it, i) =>
            AddLine<T>(home, it.Item1, it.Item2, TabHeight + 12 + (i * LineHeight), decimals, parts)).ToArray();
        return home.Add<CoordinateControl>(entry =>
        {
            (entry.Anchor, entry.DesignSize, entry.BorderMax, entry.MouseControl) =
                ([BOTH_SIDE, MAX_SIDE], new(0, TabHeight + 12 + (3 * LineHeight)), new(0, top), true);
            (entry.TabControl, entry.Latitude, entry.Longitude, entry.Elevation) = (tabs, lines[0], lines[1], lines[2]);
            (entry.EditDDD, entry.EditDMS, entry.MinWidth) = ([.. decimals], [.. parts], 420);
        });
    }

    /// <param name="most">Of the angle in degrees; 0 for a height.</param>
    private static CoordinateLine AddLine<T>(SceneObject home, string name, float most, float top, List<EditText> decimals, List<EditText> parts)
        where T : CoordinateValidatorDMS, new()
    {
        var line = new SceneObject(name, home);
        var title = line.AddText("title", "", "SecondaryTextColor", "CaptionSize",
            text => (text.Anchor, text.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, TitleHeight)));
        // Borders of 12 and 24 points leave 44 of the line's 80, which is FieldHeight.
        var fields = line.AddFilling<Control>("fields", control => (control.BorderMin, control.BorderMax) = (new(0, 12), new(Side, TitleHeight)));

        var decimalHome = new SceneObject("decimal", fields.SceneObject);
        // Decimals carry their own sign, so the range of an angle lies on both sides of zero, such
        // as -90 to 90. The parts below start at 0, because their sign comes from the side tabs.
        var field = AddField(decimalHome, most == 0 ? _heights : new(-most, most), CoordinateType.Degrees);
        field.EditText.Anchor = [BOTH_SIDE, BOTH_SIDE];
        decimals.Add(field.EditText);
        // IsLongitude has three states: null for a height, false for 90 and true for 180.
        var decimalValidator = decimalHome.Add<CoordinateValidatorDDD>(it =>
            (it.Fields, it.IsLongitude) = ([field], most == 0 ? null : most > 90));
        var ddd = decimalHome.Add<CoordinateSectionDDD>(it =>
            (it.Anchor, it.Validator, it.Fields) = ([BOTH_SIDE, BOTH_SIDE], decimalValidator, [field.EditText]));

        var partsHome = new SceneObject("parts", fields.SceneObject);
        // Both ends belong to a range, so the seconds stop just short of 60. A height has a single
        // part with the same limits as its decimal field.
        var ranges = most == 0 ? [(_heights, CoordinateType.Degrees)]
            : new (Vector2, CoordinateType)[] { (new(0, most), CoordinateType.Degrees),
                (new(0, 59), CoordinateType.Minutes), (new(0, 59.9999f), CoordinateType.Seconds) };
        // The array is needed, as the sequence is used several times and each pass would make new
        // fields.
        var made = ranges.Select(range => AddField(partsHome, range.Item1, range.Item2)).ToArray();
        parts.AddRange(made.Select(part => part.EditText));
        AnimatedTabControl? side = null;
        CoordinateValidator validator;
        if (most == 0)
        {
            // AddField anchors a field to one side with a width of 96; a field on its own fills
            // the room instead.
            made[0].EditText.Anchor = [BOTH_SIDE, BOTH_SIDE];
            validator = partsHome.Add<CoordinateValidatorDDD>(it => it.Fields = made);
        }
        else
        {
            // Each field of 90° 30' is within its own range, so the validator is also given the
            // greatest angle for the whole.
            validator = partsHome.Add<T>(it => (it.Fields, it.MaxValue) = (made, most));
            side = Resources.Load<Template>("Templates/Interface/Tabs")!.Create(fields.SceneObject).Get<AnimatedTabControl>()!;
            (side.Anchor, side.DesignSize) = ([MAX_SIDE, CENTER], new(88, TabHeight));
        }

        // Made after the tabs, since it takes them here; for a height they stay null.
        var dms = partsHome.Add<CoordinateSectionDMS>(it =>
            (it.Anchor, it.Validator, it.SideTabs, it.Fields) = ([BOTH_SIDE, BOTH_SIDE], validator, side, [.. made.Select(part => part.EditText)]));
        return line.Add<CoordinateLine>(it =>
        {
            (it.Anchor, it.DesignSize, it.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, LineHeight), new(0, top));
            (it.TitleText, it.EditFields, it.DddSection, it.DmsSection) = (title, fields, ddd, dms);
            (it.TitleBorder, it.FieldsBorderLeft, it.FieldsWidth, it.FieldSpace) = (new(Side), new(Side), new(72, 96), 8);
        });
    }

    /// <summary>
    /// Makes a field from the template and wraps it with its range and looks. The width and anchor
    /// set here are only a start: LayoutFields resizes fields that stand in a row, and AddLine
    /// stretches single ones.
    /// </summary>
    private static CoordinateField AddField(SceneObject parent, Vector2 range, CoordinateType type)
    {
        var made = Resources.Load<Template>("Templates/Interface/TextField")!.Create(parent);
        var edit = made.Get<EditText>()!;
        (edit.Anchor, edit.DesignSize, edit.Numeric, edit.CharacterSizeTag) = ([MIN_SIDE, BOTH_SIDE], new(96, 0), true, "EditFiledTextSize");
        edit.MaxCharacters = MostLetters;
        made.Find("ClearButton")!.Destroy();
        made.Find("text")!.Get<Control>()!.BorderMax = new(8, 0);

        // The frame alone takes the colour of a mistake: a whole field would glare.
        var substrate = made.AddShape("mistake", "frame-8", "ButtonColor");
        var edging = made.AddShape("edging", "frame-8", "AlertRequiredField");
        // Hidden at first, so that an untouched field isn't marked as required.
        edging.SceneObject.Active = false;
        return new(edit, type, range) { Substrate = substrate, EdgingField = edging, Placeholder = made.Find("PlaceHolder")!.Get<SpriteText>() };
    }
}
