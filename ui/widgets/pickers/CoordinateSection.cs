namespace Ostrel;

/// <summary>The fields of a coordinate in one way of writing it.</summary>
public abstract class CoordinateSection : Control
{
    private Action? _textChanged;

    public CoordinateValidator Validator { get; set; } = null!;

    /// <summary>Each holds a text field and its hint.</summary>
    public Control[] Fields { get; set; } = [];

    /// <summary>The user has chosen the other half of the globe.</summary>
    public virtual Action? SwitcherChanged { get; set; }

    public Action? TextChanged
    {
        set
        {
            Validator.TextChanged -= _textChanged;
            Validator.TextChanged += _textChanged = value;
        }
    }

    /// <summary>0 without a number.</summary>
    public virtual double SectionValue => Validator.ParseResult ?? 0;
    public bool IsDataValid => Validator.IsValid;
    public bool IsFieldsEmpty => Validator.IsEmpty;

    public virtual void Init(IReadOnlyList<string> tags) { }
    public virtual int Switcher => 0;
    public virtual void SetSwitcher(int position) { }
    public virtual void SetActiveSection(bool isActive) => SetActive(isActive);
    public void Validate() => Validator.Validate();

    /// <param name="fieldsWidth">Of each field where there are several, in points.</param>
    public virtual void LayoutFields(float fieldsWidth, float fieldSpace, string fontSizeKey)
    {
        foreach (var field in Fields)
        {
            field.SceneObject.Find("PlaceHolder")?.Get<SpriteText>()?.CharacterSizeTag = fontSizeKey;
            (field as EditText)?.CharacterSizeTag = fontSizeKey;
        }
    }
}
