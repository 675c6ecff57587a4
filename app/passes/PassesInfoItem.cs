/*
 * Fills the texts of one row and ties its times to tap handlers. A null time empties its text and
 * turns on the dash beside it. Handlers are plain properties that do nothing until InitHrefs binds
 * them, so they must be set before that call. Colours go in as keys of the style sheet, on texts
 * and links alike, and are then applied to the whole row.
 */
namespace Ostrel.NoctovaPro;

/// <summary>The row of a pass. A dash stands in for a time that isn't known.</summary>
public class PassesInfoItem : Control
{
    // From the template.
    public SpriteText DateText { get; set; } = null!;
    public SpriteText BeginText { get; set; } = null!;
    /// <summary>
    /// Without a dash, an unknown time leaves its column blank.
    /// </summary>
    public Control? BeginDash { get; set; }
    public SpriteText MaxText { get; set; } = null!;
    public Control? MaxDash { get; set; }
    public SpriteText EndText { get; set; } = null!;
    public Control? EndDash { get; set; }
    public SpriteText MagText { get; set; } = null!;
    public SpriteText AltitudeText { get; set; } = null!;

    public TimeClickedEventHandler? BeginClicked { get; set; }
    public TimeClickedEventHandler? BeginLongPressed { get; set; }
    public TimeClickedEventHandler? MaxClicked { get; set; }
    public TimeClickedEventHandler? MaxLongPressed { get; set; }
    public TimeClickedEventHandler? EndClicked { get; set; }
    public TimeClickedEventHandler? EndLongPressed { get; set; }

    /// <summary>Key of the style sheet for the times.</summary>
    public virtual string TextColorTag
    {
        set
        {
            // The keys go in first: the colouring below works from them.
            SetColorText(BeginText, value);
            SetColorText(MaxText, value);
            SetColorText(EndText, value);
            UIUtils.ColorizeRecursively(SceneObject, Styles.Instance.ColorByKey);
        }
    }

    /// <summary>Night colours alone can't tell a visible pass from the others beside it.</summary>
    public bool StandsOut
    {
        // Regular is written too, so a row that stood out before can go back.
        set => BeginText.Font = MaxText.Font = EndText.Font = value ? InterfaceFonts.Bold : InterfaceFonts.Regular;
    }

    /// <summary>Ties the links to the handlers that are set now.</summary>
    public void InitHrefs()
    {
        Tie(BeginText, BeginClicked, BeginLongPressed);
        Tie(MaxText, MaxClicked, MaxLongPressed);
        Tie(EndText, EndClicked, EndLongPressed);

        static void Tie(SpriteText text, TimeClickedEventHandler? clicked, TimeClickedEventHandler? pressed)
        {
            // The lambdas hold the handlers passed in now: a later change of BeginClicked has no
            // effect until InitHrefs runs again. A null handler makes the tap do nothing.
            if (text is IndexedHrefText links)
                (links.IndexedHrefClicked, links.IndexedHrefLongPressed) = ((_, index) => clicked?.Invoke(index), (_, index) => pressed?.Invoke(index));
        }
    }

    public void SetColorText(SpriteText text, string color)
    {
        // Links carry colours of their own, which the text's ColorTag alone would not reach.
        if (text is IndexedHrefText && text.SceneObject.Get<HrefAnalyzer>() is { } links)
        {
            links.Normal = links.Selected = color;
            links.ColorizeAllHrefs();
        }
        text.ColorTag = color;
    }

    public virtual void SetTexts(string date, string? begin, string? max, string? end, string mag, string altitude)
    {
        DateText.Text = date;
        SetText(BeginText, BeginDash, begin);
        SetText(MaxText, MaxDash, max);
        SetText(EndText, EndDash, end);
        SetText(MagText, null, mag);
        SetText(AltitudeText, null, altitude);
    }

    /// <summary>
    /// Null and "" differ: null shows the dash, "" leaves the column empty. Both states are
    /// written, so old content never stays.
    /// </summary>
    public void SetText(SpriteText spriteText, Control? dash, string? text)
    {
        spriteText.Text = text ?? "";
        dash?.SceneObject.Active = text == null;
    }
}
