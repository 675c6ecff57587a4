using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

/// <summary>The quick settings: a strip with the place, and the tiles, sliders and the place of the open view.</summary>
internal static class FastSettingsTemplate
{
    private const float StripHeight = 32;
    private const float Margin = 20;
    private const float TextLeft = 60;
    private const float SliderRow = 56;
    private const float PlaceRow = 60;
    private const float TileHeight = 84;
    private const float ValueWidth = 72;

    // So far a slider's line begins inside its control.
    private const float SliderInset = 14;

    [Resource("Templates/MainScreen/QuickSettings")]
    private static void Build(SceneObject root)
    {
        var content = new SceneObject("content", root).Add<Control>(its => (its.Anchor, its.DesignSize) = ([BOTH_SIDE, MIN_SIDE], new(0, StripHeight)));
        var square = content.SceneObject.AddFilling<Control>("square");
        square.SceneObject.AddFilling<Sprite>("surface", surface =>
        {
            surface.ShowPlain();
            surface.ColorTag = "PanelColor";
        });
        square.SceneObject.AddLine("edge", MAX_SIDE);

        // The lower corners lie below the screen.
        var rounded = content.SceneObject.AddFilling<Control>("rounded", its => its.BorderMin = new(0, -Margin));
        rounded.SceneObject.AddFloatingSurface(12);
        square.SceneObject.LocalPosition = rounded.SceneObject.LocalPosition = new(0, 0, 5);

        var parts = new Parts();
        var (strip, open) = AddStrip(content.SceneObject, parts);
        var (full, close) = AddFullView(content.SceneObject, parts);
        var helper = root.Add<LocationPickHelper>();
        var joined = new SceneObject("settings", root).Add<FastSettingsController>(its =>
        {
            parts.Connect(its);
            (its.CellsGrid, its.LocationPickHelper, its.LocationTextRise) = (full.Grid, helper, 18);
        });
        var animation = root.Add<FastSettingsAnimation>(its =>
        {
            its.AnimationElementsSettings =
            [
                new() { Control = strip, ShowProportion = new(0.6f, 1), HideProportion = new(0, 0.3f) },
                new() { Control = full, ShowProportion = new(0.6f, 1), HideProportion = new(0, 0.3f) },
            ];
            its.ContentAnimationSettings = new()
            {
                Control = content,
                ShowCurve = Curve.NonLinear,
                HideCurve = Curve.NonLinear,
                ShowProportion = new(0, 0.7f),
                HideProportion = new(0.3f, 1)
            };
        });
        animation.HeadControl = root.Add<FastSettings>(its =>
        {
            (its.Anchor, its.DesignSize, its.MouseControl) = ([CENTER, MIN_SIDE], new(376, StripHeight), true);
            (its.AnimationControl, its.Controller, its.FullView, its.CompactView) = (animation, joined, full, strip);
            (its.ToCompactButton, its.ToFullButton, its.SquareBackground, its.RoundedBackground) = (close, open, square, rounded);
        });
    }

    private static (Control Strip, Button Open) AddStrip(SceneObject content, Parts parts)
    {
        var strip = new SceneObject("strip", content).Add<Control>(its => (its.Anchor, its.DesignSize) = ([BOTH_SIDE, MAX_SIDE], new(0, StripHeight)));
        var open = strip.SceneObject.AddFilling<Button>("open", button => button.MouseControl = true);
        open.SceneObject.AddFilling<Control>("normal");
        open.SceneObject.AddShape("pressed", "round-8", "ButtonPressedColor", look => (look.BorderMin, look.BorderMax) = (new(2), new(2)));
        parts.PlaceKindSmall = AddFaces(strip.SceneObject, "kind", 18,
            look => (look.Anchor, look.DesignSize, look.BorderMin) = ([MIN_SIDE, CENTER], new(18), new(12, 0)),
            ("search", "location", "SecondaryTextColor"), ("gps", "locate", "SecondaryTextColor"),
            ("coordinate", "location", "SecondaryTextColor"), ("unset", "location", "DisabledColor"));
        parts.CurveKindSmall = AddFaces(strip.SceneObject, "curve", 18,
            look => (look.Anchor, look.DesignSize, look.BorderMin) = ([MIN_SIDE, CENTER], new(18), new(12, 0)), CurveIcons());
        strip.SceneObject.AddFilling<PlaceLine>("place", line =>
        {
            (line.BorderMin, line.BorderMax) = (new(38, 0), new(44, 0));
            (line.First, line.Second) = (line.SceneObject.AddText("name", "", "TextColor", "CaptionSize"),
                line.SceneObject.AddText("country", "", "SecondaryTextColor", "CaptionSize"));
            (parts.PlaceName, parts.PlaceCountry) = (line.First, line.Second);
        });
        strip.SceneObject.AddIcon("arrow", "chevron-up", size: 20, before: icon => (icon.Anchor, icon.BorderMax) = ([MAX_SIDE, CENTER], new(12, 0)));
        return (strip, open);
    }

    private static (FullView View, ButtonMove Close) AddFullView(SceneObject content, Parts parts)
    {
        var home = new SceneObject("open", content);
        var close = new SceneObject("close", home)
            .Add<ButtonMove>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([BOTH_SIDE, MAX_SIDE], new(0, StripHeight), true));
        close.SceneObject.AddIcon("normal", "chevron-down");
        close.SceneObject.AddIcon("pressed", "chevron-down", "AccentColor");

        var cells = new SceneObject("grid", home);
        parts.Sky = AddTile(cells, "sky", "%%QUICK_SETTINGS_CONSTELLATIONS%%", ("stars", "constellation", "%%QUICK_SETTINGS_OFF%%"),
            ("graph", "constellation", "%%QUICK_SETTINGS_LINES%%"), ("image", "constellation", "%%QUICK_SETTINGS_PICTURES%%"));
        parts.Grid = AddTile(cells, "lines", "%%QUICK_SETTINGS_GRID%%", ("off", "grid", "%%QUICK_SETTINGS_OFF%%"),
            ("azimuth", "grid", "%%QUICK_SETTINGS_HORIZONTAL%%"), ("equatorial", "grid", "%%QUICK_SETTINGS_EQUATORIAL%%"));
        parts.Tool = AddTile(cells, "tools", "%%QUICK_SETTINGS_TOOLS%%", ("off", "tools", "%%QUICK_SETTINGS_OFF%%"),
            ("telrad", "telrad", "%%QUICK_SETTINGS_TELRAD%%"), ("ruler", "tools", "%%QUICK_SETTINGS_RULER%%"));
        parts.Night = AddTile(cells, "night", "%%QUICK_SETTINGS_RED_LIGHT%%",
            ("off", "moon", "%%QUICK_SETTINGS_OFF%%"), ("on", "moon", "%%QUICK_SETTINGS_ON%%"));
        var sliders = new SceneObject("sliders", cells).Add<Control>(its => (its.Anchor, its.DesignSize) = ([MIN_SIDE, MAX_SIDE], new(0, 2 * SliderRow)));
        (parts.Magnitude, parts.MagnitudeText) = AddSlider<NoticeSlider>(sliders.SceneObject, "magnitude", "star", "NoticeSlider", MAX_SIDE);

        // Below the magnitude: both say how much of the sky is seen.
        parts.Zoom = parts.MagnitudeText.SceneObject.Parent!.AddText("field", "", "SecondaryTextColor", "CaptionSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.HorizontalAlignment) =
                ([MAX_SIDE, MIN_SIDE], new(120, 16), new(0, 3), HorizontalAlignment.Right));
        (parts.Brightness, parts.BrightnessText) = AddSlider<Slider>(sliders.SceneObject, "brightness", "brightness", "Slider", MIN_SIDE);
        parts.Place = AddPlace(cells, parts);

        parts.CurveRow = TileGrid.Row(parts.AddCurveTiles(cells));
        parts.PlaceRow = TileGrid.Row(parts.Place);
        var grid = cells.Add<TileGrid>(its =>
        {
            (its.Anchor, its.BorderMax) = ([BOTH_SIDE, BOTH_SIDE], new(0, StripHeight));
            its.Rows.AddRange([TileGrid.Row(parts.Sky, parts.Grid, parts.Tool, parts.Night), TileGrid.Row(sliders), parts.PlaceRow]);
        });
        return (home.Add<FullView>(its =>
            (its.Anchor, its.DesignSize, its.ToCompactButton, its.Grid) = ([BOTH_SIDE, MAX_SIDE], new(0, StripHeight), close, grid)), close);
    }

    private static Button AddPlace(SceneObject cells, Parts parts)
    {
        // Texts and icons stand where those of the rows above do, whose margin the grid has taken off.
        const float Left = TextLeft - Margin;
        var home = new SceneObject("place", cells);
        home.AddFilling<Control>("normal");
        home.AddShape("pressed", "round-8", "ButtonPressedColor");
        home.AddLine("edge", MAX_SIDE);
        parts.PlaceKind = AddFaces(home, "kind", 24, look => (look.Anchor, look.DesignSize) = ([MIN_SIDE, CENTER], new(24)),
            ("search", "location", "SecondaryTextColor"), ("gps", "locate", "SecondaryTextColor"),
            ("coordinate", "location", "SecondaryTextColor"), ("unset", "location", "DisabledColor"));
        parts.PlaceText = home.AddText("title", "", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, CENTER], new(0, 20), new(Left, 18), new(32, 0)));
        parts.PlaceComment = home.AddText("comment", "", "SecondaryTextColor", "CaptionSize",
            text => (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, CENTER], new(0, 16), new(Left, 0), new(32, 20)));
        home.AddIcon("arrow", "chevron-right", before: icon => icon.Anchor = [MAX_SIDE, CENTER]);
        return home.Add<Button>(button => (button.Anchor, button.DesignSize, button.MouseControl) = ([MIN_SIDE, MAX_SIDE], new(0, PlaceRow), true));
    }

    private static (T Slider, SpriteText Value) AddSlider<T>(SceneObject parent, string name, string icon, string template, AnchorRule side) where T : Slider
    {
        const float Left = TextLeft - Margin - SliderInset;
        var row = new SceneObject(name, parent).Add<Control>(its => (its.Anchor, its.DesignSize) = ([BOTH_SIDE, side], new(0, SliderRow))).SceneObject;
        row.AddIcon("icon", icon, "SecondaryTextColor", before: its => its.Anchor = [MIN_SIDE, CENTER]);
        var slider = Resources.Load<Template>("Templates/Interface/" + template)!.Create(row).Get<T>()!;
        (slider.Anchor, slider.BorderMin, slider.BorderMax) = ([BOTH_SIDE, CENTER], new(Left, 0), new(ValueWidth + 16 - SliderInset, 0));
        var value = row.AddText("value", "", before: text => (text.Anchor, text.DesignSize, text.HorizontalAlignment, text.MinCharacterSize) =
            ([MAX_SIDE, BOTH_SIDE], new(ValueWidth, 0), HorizontalAlignment.Right, 13));
        return (slider, value);
    }

    private static VariantButton AddTile(SceneObject cells, string name, string title, params (string Variant, string Icon, string Value)[] faces)
    {
        var home = new SceneObject(name, cells);
        home.AddShape("normal", "round-8", "CardColor");
        home.AddShape("pressed", "round-8", "ButtonPressedColor");
        var variants = new Control[faces.Length];
        for (var i = 0; i < faces.Length; i++)
        {
            var (variant, icon, value) = faces[i];
            var isOff = variant is "off" or "stars" or "none" or "false";
            var face = home.AddFilling<Control>(variant);
            face.SceneObject.AddIcon("icon", icon, isOff ? "IconColor" : "AccentColor",
                before: its => (its.Anchor, its.BorderMax) = ([CENTER, MAX_SIDE], new(0, 12)));
            AddLine(face.SceneObject, "title", title, "TextColor", 39);
            AddLine(face.SceneObject, "value", value, "SecondaryTextColor", 57);
            variants[i] = face;
        }

        return home.Add<VariantButton>(button =>
            (button.Anchor, button.DesignSize, button.MouseControl, button.Variants) = ([MIN_SIDE, MAX_SIDE], new(0, TileHeight), true, variants));

        static void AddLine(SceneObject face, string name, string text, string color, float top) => face.AddText(name, text, color, "CaptionSize", line =>
        {
            line.Anchor = [BOTH_SIDE, MAX_SIDE];
            line.DesignSize = new(0, 18);
            line.BorderMin = new(2, 0);
            line.BorderMax = new(2, top);
            line.HorizontalAlignment = HorizontalAlignment.Center;
            line.MinCharacterSize = 11;
        });
    }

    private static (string, string, string)[] CurveIcons() =>
        [("analemma", "analemma", "AccentColor"), ("dayPass", "day-path", "AccentColor"),
            ("moonSCurve", "s-curve", "AccentColor"), ("radec", "grid", "AccentColor")];

    /// <summary>Icons that only show something.</summary>
    private static VariantButton AddFaces(SceneObject parent, string name, float size,
        Action<VariantButton> before, params (string Variant, string Icon, string Color)[] faces)
    {
        var home = new SceneObject(name, parent);
        var variants = Array.ConvertAll(faces, face => (Control)home.AddIcon(face.Variant, face.Icon, face.Color, size));
        return home.Add<VariantButton>(button =>
        {
            button.Variants = variants;
            before(button);
        });
    }

    /// <summary>What the controller is joined with.</summary>
    private sealed class Parts
    {
        public VariantButton? Sky, Grid, Tool, Night, PlaceKind, PlaceKindSmall, CurveKindSmall, CurveKind, Mark, Horizon, Frequency, Line;
        public Slider? Brightness;
        public NoticeSlider? Magnitude;
        public SpriteText? MagnitudeText, Zoom, BrightnessText, PlaceText, PlaceComment, PlaceName, PlaceCountry;
        public Button? Place;
        public CellsGrid.Line? PlaceRow, CurveRow;

        public VariantButton[] AddCurveTiles(SceneObject cells) =>
        [
            CurveKind = AddTile(cells, "curve", "%%QUICK_SETTINGS_CURVE%%",
                ("analemma", "analemma", "%%QUICK_SETTINGS_ANALEMMA%%"), ("dayPass", "day-path", "%%QUICK_SETTINGS_DAY_PATH%%"),
                ("moonSCurve", "s-curve", "%%QUICK_SETTINGS_MONTH%%"), ("radec", "grid", "%%QUICK_SETTINGS_YEAR%%")),
            Mark = AddTile(cells, "marks", "%%QUICK_SETTINGS_MARKS%%", ("none", "clock", "%%QUICK_SETTINGS_OFF%%"),
                ("time", "clock", "%%QUICK_SETTINGS_TIMES%%"), ("timePointer", "clock", "%%QUICK_SETTINGS_LINES%%")),
            Horizon = AddTile(cells, "horizon", "%%QUICK_SETTINGS_BELOW%%",
                ("false", "day-path", "%%QUICK_SETTINGS_OFF%%"), ("true", "day-path", "%%QUICK_SETTINGS_ON%%")),
            Frequency = AddTile(cells, "points", "%%QUICK_SETTINGS_POINTS%%", ("low", "more", "%%QUICK_SETTINGS_FEW%%"),
                ("medium", "more", "%%QUICK_SETTINGS_SOME%%"), ("high", "more", "%%QUICK_SETTINGS_MANY%%")),
            Line = AddTile(cells, "line", "%%QUICK_SETTINGS_LINE%%",
                ("false", "s-curve", "%%QUICK_SETTINGS_OFF%%"), ("true", "s-curve", "%%QUICK_SETTINGS_ON%%")),
        ];

        public void Connect(FastSettingsController its)
        {
            (its.SkyVisibilityButton, its.GridVisibilityButton, its.SelectedToolButton, its.NightModeButton) = (Sky, Grid, Tool, Night);
            (its.LocationTypeFull, its.LocationTypeCompact, its.CurveTypeCompact, its.CurveTypeButton) = (PlaceKind, PlaceKindSmall, CurveKindSmall, CurveKind);
            (its.CurvePointMarkButton, its.CurveUnderHorizonButton, its.CurvePointFrequencyButton, its.CurveShowLineButton) = (Mark, Horizon, Frequency, Line);
            (its.BrightnessSlider, its.MagnitudeSlider, its.BottomMagnitudeNotice, its.BrightnessText) = (Brightness, Magnitude, MagnitudeText, BrightnessText);
            its.ZoomText = Zoom;
            (its.LocationText, its.LocationComment, its.PlaceName, its.PlaceCountry) = (PlaceText, PlaceComment, PlaceName, PlaceCountry);
            (its.LocationPickButton, its.LocationGridRow, its.CurveGridRow) = (Place, PlaceRow, CurveRow);
        }
    }
}
