namespace Ostrel.NoctovaPro;

/// <summary>The row of a pass. A dash stands in for a time that isn't known.</summary>
public class PassesInfoItem : Control
{
    // From the template.
    public SpriteText dateText { get; set; } = null!;
    public SpriteText beginText { get; set; } = null!;
    public Control? beginDash { get; set; }
    public SpriteText maxText { get; set; } = null!;
    public Control? maxDash { get; set; }
    public SpriteText endText { get; set; } = null!;
    public Control? endDash { get; set; }
    public SpriteText magText { get; set; } = null!;
    public SpriteText altitudeText { get; set; } = null!;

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
            SetColorText(beginText, value);
            SetColorText(maxText, value);
            SetColorText(endText, value);
            UIUtils.ColorizeRecursively(SceneObject, Styles.Instance.ColorByKey);
        }
    }

    /// <summary>Night colours alone can't tell a visible pass from the others beside it.</summary>
    public bool StandsOut
    {
        set => beginText.font = maxText.font = endText.font = value ? InterfaceFonts.Bold : InterfaceFonts.Regular;
    }

    /// <summary>Ties the links to the handlers that are set now.</summary>
    public void InitHrefs()
    {
        Tie(beginText, BeginClicked, BeginLongPressed);
        Tie(maxText, MaxClicked, MaxLongPressed);
        Tie(endText, EndClicked, EndLongPressed);

        static void Tie(SpriteText text, TimeClickedEventHandler? clicked, TimeClickedEventHandler? pressed)
        {
            if (text is IndexedHrefText links)
                (links.IndexedHrefClicked, links.IndexedHrefLongPressed) = ((_, index) => clicked?.Invoke(index), (_, index) => pressed?.Invoke(index));
        }
    }

    public void SetColorText(SpriteText text, string color)
    {
        if (text is IndexedHrefText && text.SceneObject.Get<HrefAnalyzer>() is { } links)
        {
            links.normal = links.selected = color;
            links.ColorizeAllHrefs();
        }
        text.colorTag = color;
    }

    public virtual void SetTexts(string date, string? begin, string? max, string? end, string mag, string altitude)
    {
        dateText.Text = date;
        SetText(beginText, beginDash, begin);
        SetText(maxText, maxDash, max);
        SetText(endText, endDash, end);
        SetText(magText, null, mag);
        SetText(altitudeText, null, altitude);
    }

    public void SetText(SpriteText spriteText, Control? dash, string? text)
    {
        spriteText.Text = text ?? "";
        dash?.SceneObject.Active = text == null;
    }
}
