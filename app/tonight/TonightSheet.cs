using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>Builds the sheet: tiles for nights, direction and kinds, the slider of magnitudes, the place.</summary>
internal static class TonightSheet
{
    private const float WideTile = 48, KindTile = 64, SliderRow = 52, PlaceRow = 56, ValueWidth = 72, TextLeft = 40;

    private const int KindsInRow = 4;

    // A slider's line begins inside its control.
    private const float SliderInset = 14;

    public static VisibleTonightSettings Add(SceneObject parent)
    {
        var home = new SceneObject("sheet", parent);
        var its = home.Add<VisibleTonightSettings>(sheet => sheet.Anchor = [BOTH_SIDE, MAX_SIDE]);
        var grid = home.AddFilling<TileGrid>("grid");
        var cells = grid.SceneObject;
        its.CellsGrid = grid;
        AddSpans(cells, its);
        AddDirection(cells, its);
        foreach (var kind in TonightKind.Table)
            its.Kinds[kind] = AddKind(cells, kind);
        grid.Rows.AddRange(
        [
            TileGrid.Row(its.TimeInterval, its.DirectionPick), .. its.Kinds.Values.Chunk(KindsInRow).Select(static kinds => TileGrid.Row(kinds)),
            TileGrid.Row(AddSlider(cells, its)), TileGrid.Row(AddPlace(cells, its)),
        ]);
        return its;
    }

    private static void AddSpans(SceneObject cells, VisibleTonightSettings its)
    {
        var home = AddTile(cells, "nights");
        SpriteText Face(string name)
        {
            var face = home.AddFilling<Control>(name).SceneObject;
            return AddIconAndText(face, "clear-night");
        }

        (its.OneDayText, its.ThreeDaysText, its.WeekText) = (Face("oneDay"), Face("threeDays"), Face("week"));
        Control[] faces = [its.OneDayText.Parent!, its.ThreeDaysText.Parent!, its.WeekText.Parent!];
        its.TimeInterval = home.Add<VariantButton>(button => (button.Anchor, button.DesignSize, button.MouseControl, button.Variants) =
            ([MIN_SIDE, MAX_SIDE], new(0, WideTile), true, faces));
    }

    private static void AddDirection(SceneObject cells, VisibleTonightSettings its)
    {
        var home = AddTile(cells, "direction");
        its.AboveHorizonIcon = home.AddFilling<Control>("wholeSky");
        AddIconAndText(its.AboveHorizonIcon.SceneObject, "compass").Text = "%%ABOVE_HORIZON_TEXT%%";
        its.DirectionTextsContainer = home.AddFilling<Control>("part");
        its.DirectionAngle = AddIconAndText(its.DirectionTextsContainer.SceneObject, "compass", "AccentColor");

        // In all the room beside the angle: three letters may be wide ones.
        its.CompassDirection = its.DirectionTextsContainer.SceneObject.AddText("letters", "", before: text =>
            (text.BorderMin, text.BorderMax, text.HorizontalAlignment, text.MinCharacterSize) = (new(104, 0), new(12, 0), HorizontalAlignment.Right, 13));
        its.DirectionPick = home.Add<Button>(button =>
            (button.Anchor, button.DesignSize, button.MouseControl) = ([MIN_SIDE, MAX_SIDE], new(0, WideTile), true));
    }

    private static SpriteText AddIconAndText(SceneObject face, string icon, string color = "IconColor")
    {
        face.AddIcon("icon", icon, color, before: it => (it.Anchor, it.BorderMin) = ([MIN_SIDE, CENTER], new(12, 0)));
        return face.AddText("text", "", before: text => (text.BorderMin, text.BorderMax, text.MinCharacterSize) = (new(48, 0), new(8, 0), 13));
    }

    private static VariantButton AddKind(SceneObject cells, TonightKind kind)
    {
        var home = AddTile(cells, kind.Name);
        var faces = Array.ConvertAll(["off", "on"], variant =>
        {
            var (face, isOn) = (home.AddFilling<Control>(variant), variant == "on");
            // In red light all colours are one: the chosen tile is brighter, its name bold.
            if (isOn)
                face.SceneObject.AddShape("chosen", "round-8", "ButtonColor");
            face.SceneObject.AddIcon("icon", kind.Icon, isOn ? "AccentColor" : "IconColor",
                before: it => (it.Anchor, it.BorderMax) = ([CENTER, MAX_SIDE], new(0, 6)));
            face.SceneObject.AddText("title", $"%%TONIGHT_KIND_{kind.Key}%%", isOn ? "AccentColor" : "TextColor", "CaptionSize", text =>
            {
                text.Font = isOn ? InterfaceFonts.Bold : InterfaceFonts.Regular;
                text.Anchor = [BOTH_SIDE, MIN_SIDE];
                text.DesignSize = new(0, 36);
                text.BorderMin = new(2, 0);
                text.BorderMax = new(2, 0);
                text.HorizontalAlignment = HorizontalAlignment.Center;
                text.MinCharacterSize = 10;
                text.Multiline = true;
            });
            return (Control)face;
        });
        return home.Add<VariantButton>(button => (button.Anchor, button.DesignSize, button.MouseControl, button.Variants) =
            ([MIN_SIDE, MAX_SIDE], new(0, KindTile), true, faces));
    }

    private static Control AddSlider(SceneObject cells, VisibleTonightSettings its)
    {
        var row = new SceneObject("magnitude", cells);
        row.AddIcon("icon", "brightness", "SecondaryTextColor", before: icon => icon.Anchor = [MIN_SIDE, CENTER]);
        its.MagnitudeSlider = Resources.Load<Template>("Templates/Interface/NoticeSlider")!.Create(row).Get<NoticeSlider>()!;
        (its.MagnitudeSlider.Anchor, its.MagnitudeSlider.BorderMin, its.MagnitudeSlider.BorderMax) =
            ([BOTH_SIDE, CENTER], new(TextLeft - SliderInset, 0), new(ValueWidth + 16 - SliderInset, 0));
        its.BottomMagnitudeNotice = row.AddText("value", "", before: text => (text.Anchor, text.DesignSize, text.HorizontalAlignment) =
            ([MAX_SIDE, BOTH_SIDE], new(ValueWidth, 0), HorizontalAlignment.Right));
        return row.Add<Control>(control => (control.Anchor, control.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(0, SliderRow)));
    }

    private static Button AddPlace(SceneObject cells, VisibleTonightSettings its)
    {
        var home = new SceneObject("place", cells);
        home.AddFilling<Control>("normal");
        home.AddShape("pressed", "round-8", "ButtonPressedColor");
        home.AddLine("edge", MAX_SIDE);
        home.AddIcon("icon", "location", "SecondaryTextColor", before: icon => icon.Anchor = [MIN_SIDE, CENTER]);
        its.LocationText = home.AddText("title", "", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, CENTER], new(0, 20), new(TextLeft, 18), new(32, 0)));
        its.LocationComment = home.AddText("comment", "", "SecondaryTextColor", "CaptionSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, CENTER], new(0, 16), new(TextLeft, 0), new(32, 20)));
        home.AddIcon("arrow", "chevron-right", before: icon => icon.Anchor = [MAX_SIDE, CENTER]);
        return its.LocationPickButton = home.Add<Button>(button =>
            (button.Anchor, button.DesignSize, button.MouseControl) = ([MIN_SIDE, MAX_SIDE], new(0, PlaceRow), true));
    }

    private static SceneObject AddTile(SceneObject cells, string name)
    {
        var home = new SceneObject(name, cells);
        home.AddShape("normal", "round-8", "CardColor");
        home.AddShape("pressed", "round-8", "ButtonPressedColor");
        return home;
    }
}
