/*
 * Holds one coordinate in two sections, decimals and parts, and sends questions about validity and
 * value to the one that isModeDDD picks. Handlers, validation and layout go to both, so the hidden
 * section is ready when the tab changes. Both sections and their validators must be set first,
 * because setting TextChanged reaches through each section into its validator. The mode and the
 * resulting place are kept by CoordinateControl.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>A coordinate with its title, to be typed in either way.</summary>
public sealed class CoordinateLine : Control
{
    public CoordinateSection DddSection { get; set; } = null!;
    public CoordinateSection DmsSection { get; set; } = null!;
    public SpriteText? TitleText { get; set; }
    public Control? EditFields { get; set; }

    // Keys of the style sheet.
    public string FontSizeNormal { get; set; } = "EditFiledTextSize";
    public string FontSizeSlim { get; set; } = "EditFiledTextSize";

    // In points: x where there is little room, y elsewhere.
    public Vector2 TitleBorder { get; set; }
    public Vector2 FieldsBorderLeft { get; set; }
    public Vector2 FieldsWidth { get; set; }

    /// <summary>Between degrees, minutes and seconds.</summary>
    public float FieldSpace { get; set; }

    public string Title { set => TitleText?.Text = value; }

    public Action? TextChanged
    {
        set
        {
            DmsSection.TextChanged = value;
            DddSection.TextChanged = value;
        }
    }

    public Action? SwitcherChanged
    {
        set
        {
            DmsSection.SwitcherChanged = value;
            DddSection.SwitcherChanged = value;
        }
    }

    public void Init(IReadOnlyList<string> tags) => DmsSection.Init(tags);
    public void SetSwitcherPosition(int position) => DmsSection.SetSwitcher(position);
    public int SwitcherPosition => DmsSection.Switcher;
    public bool IsDataValid(bool isModeDDD) => Section(isModeDDD).IsDataValid;
    public bool IsFieldsEmpty(bool isModeDDD) => Section(isModeDDD).IsFieldsEmpty;
    /// <summary>
    /// In parts the first tab is positive, and for the longitude that is west: 7.5 under W gives
    /// 7.5, which CoordinateControl negates. Decimals carry their own sign. An unreadable text
    /// gives 0, so validity has to be asked first.
    /// </summary>
    public double GetValues(bool isModeDDD) => Section(isModeDDD).SectionValue;

    /// <summary>What is wrong with the fields as they were last read. Nothing at all is no height, and no error.</summary>
    /// <param name="isNeeded">It can't be left out.</param>
    public CoordinateProblem Problem(bool isModeDDD, bool isNeeded)
    {
        var validator = Section(isModeDDD).Validator;
        // Asked before IsValid, because an empty field counts as valid and a missing latitude
        // would otherwise pass.
        if (validator.IsEmpty)
            return isNeeded ? CoordinateProblem.Missing : CoordinateProblem.None;
        if (validator.IsValid)
            return CoordinateProblem.None;
        // Degrees that are merely too large are passed over, so that a worse mistake further on is
        // named: 95° 75' gives Parts, while 95° 10' falls through to Range.
        foreach (var field in validator.Fields)
            if (!field.IsValid && (field.ParseResult == null || field.Type != CoordinateType.Degrees))
                return field.ParseResult == null ? CoordinateProblem.Number : CoordinateProblem.Parts;
        return CoordinateProblem.Range;
    }

    public void ChangeMode(bool isModeDDD)
    {
        DddSection.SetActiveSection(isModeDDD);
        DmsSection.SetActiveSection(!isModeDDD);
    }

    /// <summary>Looks at the fields and tells nobody.</summary>
    public void Read(bool isModeDDD) => Section(isModeDDD).Validator.Read();

    /// <summary>
    /// Both sections, since CoordinateControl writes the fields of both at once.
    /// </summary>
    public void Validate()
    {
        DmsSection.Validate();
        DddSection.Validate();
    }

    public void LayoutFields(bool isSlim)
    {
        var key = isSlim ? FontSizeSlim : FontSizeNormal;
        // Only X is replaced; the vertical border that the template has set must survive.
        EditFields?.BorderMin = EditFields.BorderMin with { X = Of(FieldsBorderLeft) };
        TitleText?.BorderMin = TitleText.BorderMin with { X = Of(TitleBorder) };
        foreach (var section in (ReadOnlySpan<CoordinateSection>)[DddSection, DmsSection])
            section.LayoutFields(Of(FieldsWidth), FieldSpace, key);
        UIUtils.ChangeFontRecursively(SceneObject, Styles.Instance.FontSizeByKey);

        float Of(Vector2 pair) => isSlim ? pair.X : pair.Y;
    }

    private CoordinateSection Section(bool isModeDDD) => isModeDDD ? DddSection : DmsSection;
}
