using System.Numerics;

namespace Ostrel;

/// <summary>A coordinate with its title, to be typed in either way.</summary>
public sealed class CoordinateLine : Control
{
    public CoordinateSection dddSection { get; set; } = null!;
    public CoordinateSection dmsSection { get; set; } = null!;
    public SpriteText? title { get; set; }
    public Control? editFields { get; set; }

    // Keys of the style sheet.
    public string fontSizeNormal { get; set; } = "EditFiledTextSize";
    public string fontSizeSlim { get; set; } = "EditFiledTextSize";

    // In points: x where there is little room, y elsewhere.
    public Vector2 titleBorder { get; set; }
    public Vector2 fieldsBorderLeft { get; set; }
    public Vector2 fieldsWidth { get; set; }

    /// <summary>Between degrees, minutes and seconds.</summary>
    public float fieldSpace { get; set; }

    public string Title { set => title?.Text = value; }

    public Action? TextChanged
    {
        set
        {
            dmsSection.TextChanged = value;
            dddSection.TextChanged = value;
        }
    }

    public Action? SwitcherChanged
    {
        set
        {
            dmsSection.SwitcherChanged = value;
            dddSection.SwitcherChanged = value;
        }
    }

    public void Init(IReadOnlyList<string> tags) => dmsSection.Init(tags);
    public void SetSwitcherPosition(int position) => dmsSection.SetSwitcher(position);
    public int SwitcherPosition => dmsSection.Switcher;
    public bool IsDataValid(bool isModeDDD) => Section(isModeDDD).IsDataValid;
    public bool IsFieldsEmpty(bool isModeDDD) => Section(isModeDDD).IsFieldsEmpty;
    public double GetValues(bool isModeDDD) => Section(isModeDDD).SectionValue;

    /// <summary>What is wrong with the fields as they were last read. Nothing at all is no height, and no error.</summary>
    /// <param name="isNeeded">It can't be left out.</param>
    public CoordinateProblem Problem(bool isModeDDD, bool isNeeded)
    {
        var validator = Section(isModeDDD).Validator;
        if (validator.IsEmpty)
            return isNeeded ? CoordinateProblem.Missing : CoordinateProblem.None;
        if (validator.IsValid)
            return CoordinateProblem.None;
        foreach (var field in validator.Fields)
            if (!field.IsValid && (field.ParseResult == null || field.Type != CoordinateType.Degrees))
                return field.ParseResult == null ? CoordinateProblem.Number : CoordinateProblem.Parts;
        return CoordinateProblem.Range;
    }

    public void ChangeMode(bool isModeDDD)
    {
        dddSection.SetActiveSection(isModeDDD);
        dmsSection.SetActiveSection(!isModeDDD);
    }

    /// <summary>Looks at the fields and tells nobody.</summary>
    public void Read(bool isModeDDD) => Section(isModeDDD).Validator.Read();

    public void Validate()
    {
        dmsSection.Validate();
        dddSection.Validate();
    }

    public void LayoutFields(bool isSlim)
    {
        var key = isSlim ? fontSizeSlim : fontSizeNormal;
        editFields?.BorderMin = editFields.BorderMin with { X = Of(fieldsBorderLeft) };
        title?.BorderMin = title.BorderMin with { X = Of(titleBorder) };
        foreach (var section in (ReadOnlySpan<CoordinateSection>)[dddSection, dmsSection])
            section.LayoutFields(Of(fieldsWidth), fieldSpace, key);
        UIUtils.ChangeFontRecursively(SceneObject, Styles.Instance.FontSizeByKey);

        float Of(Vector2 pair) => isSlim ? pair.X : pair.Y;
    }

    private CoordinateSection Section(bool isModeDDD) => isModeDDD ? dddSection : dmsSection;
}
