/*
 * Lays buttons over the links of a drawn text and turns what happens to them into opening or
 * choosing a link. PrepareHrefs finds the colour tag of each link in the displayed text, and Cover
 * makes a button for every line that the link touches. The buttons call Press, which keeps the
 * state in the HrefInfo; OnUpdate watches that state for long presses, and GetColorString picks
 * the colour by it. Positions and frames hold for one layout only, so PrepareHrefs has to run
 * again after the text changes.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>Makes the links of the text on the same object work: a tap opens one, a long press chooses it.</summary>
public class HrefAnalyzer : Component
{
    private readonly List<HrefButton> _buttons = [];
    /// <summary>
    /// Grounds made by ColorizeLines, kept apart from the link buttons: ClearHrefs doesn't remove
    /// them, only the next ColorizeLines does.
    /// </summary>
    private readonly List<HrefButton> _lines = [];
    private SpriteText? _text;

    /// <summary>Keys of the style sheet for the four looks of a link.</summary>
    public string Normal { get; set; } = "HrefColor";
    public string NormalPressed { get; set; } = "HrefPressedColor";
    public string Selected { get; set; } = "HrefSelectedColor";
    public string SelectedPressed { get; set; } = "HrefSelectedPressedColor";

    /// <summary>Seconds that make a press a long one.</summary>
    public float PressTimeLimit { get; set; } = 1.5f;

    /// <summary>Holds a <see cref="HrefButton"/>.</summary>
    public Template? HrefButtonTemplate { get; set; } = Resources.Load<Template>("Templates/Interface/LinkButton");

    /// <summary>
    /// The very list that PrepareHrefs was given, not a copy.
    /// </summary>
    public IReadOnlyList<HrefInfo> Hrefs { get; private set; } = [];

    /// <summary>
    /// Looked up at the first use and then kept; the object must have a SpriteText.
    /// </summary>
    private SpriteText TextControl => _text ??= SceneObject.Get<SpriteText>()!;

    /// <summary>Where a link's colour stands in the drawn text.</summary>
    public static int GetColorPosition(HrefInfo hrefInfo) => hrefInfo.StartInTextWithStyleTags + "<color=".Length;

    public void ClearHrefs()
    {
        foreach (var button in _buttons)
            button.SceneObject.Destroy();
        _buttons.Clear();
        Hrefs = [];
    }

    /// <summary>Covers every link, line by line. A link that was cut off gets nothing.</summary>
    public void PrepareHrefs(List<HrefInfo> links, TextLayout layout, string display)
    {
        ClearHrefs();
        Hrefs = links;
        // The search goes through the text once: number counts the placeholders passed and from
        // stands behind the last one found. The links must therefore come in rising order of
        // Number. With links 0 and 2, the first takes one search and the second takes two, passing
        // over placeholder 1.
        var (place, from, number) = (0, 0, 0);
        foreach (var link in links)
        {
            // Links without a target have their colour tags too, but none of them is in the list.
            for (; number <= link.Number && place >= 0; number++)
            {
                place = display.IndexOf(TagProcessing.Placeholder, from, StringComparison.Ordinal);
                from = place + TagProcessing.Placeholder.Length;
            }
            // Once a placeholder isn't found, place stays negative and the loop above no longer
            // runs, so all later links count as cut off too. The length of the text then marks a
            // link that has no place in it.
            if (place < 0)
            {
                link.StartInTextWithStyleTags = display.Length;
                continue;
            }
            link.StartInTextWithStyleTags = place;
            // from is already behind the opening tag, so the covered range begins with the link's
            // first character.
            Cover(link, layout, from, End(display, from));
        }
        // Only now does every link have its position in the text, which its colouring depends on.
        ColorizeAllHrefs();
    }

    /// <summary>For whoever looks for a fault in a layout: gives every line of the text a ground of its own colour.</summary>
    public void ColorizeLines(TextLayout layout)
    {
        foreach (var line in _lines)
            line.SceneObject.Destroy();
        _lines.Clear();
        var spacing = TextControl.LineSpacing;
        foreach (var line in layout.Lines)
        {
            // The layout counts heights without the line spacing, so the frame and the whole size
            // must both be multiplied by it, or the grounds would drift away from their lines.
            var frame = new Rect(line.Left, line.Top * spacing, line.Right - line.Left, line.Height * spacing);
            if (MakeButton(frame, layout.Size with { Y = layout.Size.Y * spacing }) is not { } ground)
                continue;
            (ground.MouseControl, ground.Alpha) = (false, 0.3f);
            ground.S ??= ground.SceneObject.AddFilling<Sprite>("look", look => look.ShowPlain());
            // MakeButton set the layer before this look could be added, so the look has to be
            // given it separately.
            ground.S.SceneObject.SetLayer(SceneObject.Layer);
            ground.SetRandomColor();
            _lines.Add(ground);
        }
    }

    public string GetColorString(HrefInfo hrefInfo)
    {
        var color = Styles.Instance.ColorByKey(hrefInfo switch
        {
            { IsSelected: true, IsPressed: true } => SelectedPressed,
            { IsSelected: true } => Selected,
            { IsPressed: true } => NormalPressed,
            _ => Normal
        });
        // Six digits without alpha, each part cut down and not rounded: 1, 0.5, 0 becomes #FF7F00,
        // as 127.5 turns into 127.
        return $"#{(byte)(color.R * 255):X2}{(byte)(color.G * 255):X2}{(byte)(color.B * 255):X2}";
    }

    /// <summary>
    /// Leaves the mesh alone, unlike Press and OnUpdate, which recolour a text that is already on
    /// display.
    /// </summary>
    public void ColorizeAllHrefs()
    {
        foreach (var link in Hrefs)
            TextControl.ColorizeHref(link, updateMesh: false);
    }

    /// <summary>
    /// A derived class can override these two to give the tap or the long press another effect;
    /// here they pass it on to the text.
    /// </summary>
    protected virtual void OnOpenHref(string href) => TextControl.HrefClicked(new(href));
    protected virtual void OnPressHref(string href) => TextControl.HrefPressed(new(href));

    protected override void OnUpdate()
    {
        for (var i = 0; i < Hrefs.Count; i++)
        {
            var link = Hrefs[i];
            // With the default limit, a press begun at 10.0 still waits at 11.5 and counts as long
            // in the first update after that.
            if (!link.IsPressed || Clock.Real - link.Time <= PressTimeLimit)
                continue;
            (link.IgnoreClick, link.Time, link.IsPressed, link.IsSelected) = (true, 0, false, !link.IsSelected);
            // The state has changed by now: IsPressed is off, so that one press fires only once,
            // IgnoreClick keeps its release from opening the link, and a second long press takes
            // the choice back.
            OnPressHref(link.Href);
            TextControl.ColorizeHref(link, updateMesh: true);
        }
    }

    // Colour tags may stand inside a link.
    private static int End(string display, int start)
    {
        const string Opening = "<color";
        const string Closing = "</color>";
        // The depth starts at 1 for the link's own tag, which lies before start. In
        // "a<color=#f00>b</color>c</color>" it goes to 2, back to 1, and reaches 0 at the last
        // tag, whose index is returned. Without a closing tag the link runs to the end of the
        // text.
        for (var (p, depth) = (start, 1); p < display.Length; p++)
        {
            var rest = display.AsSpan(p);
            if (rest.StartsWith(Opening))
                depth++;
            else if (rest.StartsWith(Closing) && --depth == 0)
                return p;
        }
        return display.Length;
    }

    private void Cover(HrefInfo link, TextLayout layout, int start, int end)
    {
        link.Frames.Clear();
        var spacing = TextControl.LineSpacing;
        foreach (var line in layout.Lines)
        {
            // The ends are exclusive: a line that ends at 10 has no part in a link that starts at
            // 10.
            if (line.End <= start || line.Start >= end)
                continue;
            // A link that began on an earlier line covers this one from its left edge; otherwise
            // the cursor gives the place where it starts. The right side works the same way.
            var left = line.Start >= start ? line.Left : layout.Cursor(start).X;
            var right = line.End <= end ? line.Right : layout.Cursor(end).X;
            var frame = new Rect(Math.Min(left, right), line.Top * spacing, Math.Abs(right - left), line.Height * spacing);
            // No character of the link takes up room on this line, so there is nothing to tap.
            if (frame.Width <= 0)
                continue;
            link.Frames.Add(frame);
            AddButton(link, frame, layout.Size with { Y = layout.Size.Y * spacing });
        }
    }

    private void AddButton(HrefInfo link, Rect frame, Vector2 whole)
    {
        if (MakeButton(frame, whole) is not { } button)
            return;
        // All buttons of a link that runs over several lines share one HrefInfo, so pressing any
        // of them changes the whole link.
        button.Link = link;
        button.OnButtonDown = _ => Press(link, true);
        button.OnButtonUp = _ => Press(link, false);
        button.OnButtonClick = _ =>
        {
            // Set when a long press has fired, and cleared by the next press down.
            if (!link.IgnoreClick)
                OnOpenHref(link.Href);
        };
        _buttons.Add(button);
    }

    /// <param name="frame">In pixels from the text's upper left corner.</param>
    /// <param name="whole">Size of the text.</param>
    private HrefButton? MakeButton(Rect frame, Vector2 whole)
    {
        var (text, scale) = (TextControl, TextControl.PixelScale);
        var made = HrefButtonTemplate?.Create(SceneObject, copy =>
        {
            if (copy.Get<HrefButton>() is not { } it)
                return;

            // From the middle of the control, where the text stands.
            var aside = text.HorizontalAlignment switch
            {
                HorizontalAlignment.Left => text.LaidOutSize.X - whole.X,
                HorizontalAlignment.Right => whole.X - text.LaidOutSize.X,
                _ => 0
            };
            // Changes from the text's upper left corner, with Y downwards, to the middle of the
            // control, with Y upwards. Take a left-aligned text 200 wide in a control of 300:
            // aside is 100, and a frame at 0 with a width of 40 gets X = 20 - 100 - 50 = -130,
            // which is 20 from the control's left edge. BorderMin takes twice this offset, and
            // scale turns pixels into design units.
            var place = new Vector2((frame.X + (frame.Width / 2)) - (whole.X / 2) - (aside / 2), (whole.Y / 2) - (frame.Y + (frame.Height / 2)));
            (it.DesignSize, it.BorderMin) = (new Vector2(frame.Width, frame.Height) / scale, 2 * place / scale);
        });
        // There is no template to copy, so the callers go on without a button.
        if (made == null)
            return null;
        made.Name = $"{frame.Y} - {frame.Height}";
        made.SetLayer(SceneObject.Layer);
        return made.Get<HrefButton>();
    }

    /// <summary>
    /// Pressing down starts the clock that OnUpdate compares and forgets an earlier long press.
    /// Letting go leaves IgnoreClick as it is, because the click handler reads it.
    /// </summary>
    private void Press(HrefInfo link, bool isDown)
    {
        link.IsPressed = isDown;
        if (isDown)
        {
            (link.IgnoreClick, link.Time) = (false, Clock.Real);
            TextControl.HrefDowned(new(link.Href));
        }
        else
            TextControl.HrefUpped(new(link.Href));
        TextControl.ColorizeHref(link, updateMesh: true);
    }
}
