/*
 * Gives the texts and dashes of a pass one colour and withholds the altitude of a pass that can't
 * be seen. Visibility is known only from the colour tag, so TextColorTag has to be set before
 * SetTexts reads _isVisiblePass.
 */
namespace Ostrel.NoctovaPro;

/// <summary>A pass on a card. One that can't be seen is pale and has no altitude.</summary>
public sealed class PassesInfoItemSharing : PassesInfoItem
{
    /// <summary>
    /// Must equal the InvisibleObjectColorTag that InfoCardTemplates.Passes gives the list, or pale
    /// passes would count as visible.
    /// </summary>
    private const string Invisible = "SharingPassesListInvisibleObjectColor";

    private bool _isVisiblePass;

    // From the template.
    public Control AltitudeDash { get; set; } = null!;

    public override string TextColorTag
    {
        set
        {
            _isVisiblePass = value != Invisible;
            SetColorText(DateText, value);
            SetColorText(AltitudeText, value);
            foreach (var dash in (Control?[])[BeginDash, MaxDash, EndDash, AltitudeDash])
                if (dash is Colored line)
                    line.ColorTag = value;
            base.TextColorTag = value;
        }
    }

    public override void SetTexts(string date, string? begin, string? max, string? end, string mag, string altitude)
    {
        base.SetTexts(date, begin, max, end, "", altitude);
        // Comes after the base call, to have the last word on the altitude.
        SetText(AltitudeText, AltitudeDash, _isVisiblePass ? altitude : null);
    }
}
