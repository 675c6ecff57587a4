namespace Ostrel;

/// <summary>A field for a line of text.</summary>
/// <remarks>
/// Its children are the line itself, "text", and as needed "ClearButton" and "PlaceHolder", the hint in an empty field.
/// Changes are told in the next frame, each of them with the text of that moment.
/// </remarks>
public partial class EditText : Colored, IEditText
{
    private readonly LineEditor _line = new();
    private bool _isFocus;

    /// <summary>What the return key does, for keyboards that show it.</summary>
    public enum ReturnKeyType
    {
        Search = 0,
        Send = 1,
        Done = 2,
        Go = 3,
    }

    public enum TextAutocorrectionType
    {
        Default = 0,
        No = 1,
        Yes = 2,
    }

    public Action<EditText, string>? OnTextChanged { get; set; }

    /// <summary>Whether it has the focus now, and whether the system took or gave that, which here it never does.</summary>
    public Action<EditText, bool, bool>? OnFocusChanged { get; set; }

    /// <summary>False keeps the focus when Return is pressed.</summary>
    public Func<EditText, bool>? OnReturn { get; set; }

    public LineView? Line { get; set; }
    public Button? ClearButton { get; set; }
    public SpriteText? PlaceHolder { get; set; }
    public bool EnablePlaceholderOnStart { get; set; } = true;

    /// <summary>Key of the style sheet for the size; empty for none.</summary>
    public string CharacterSizeTag { get; set; } = "";

    /// <summary>In points.</summary>
    public float TextSize { get; set; } = 20;

    public bool Bold { get; set; }

    /// <summary>Below 0 there is no limit.</summary>
    public int MaxCharacters
    {
        get => _line.MaxCharacters;
        set => _line.MaxCharacters = value;
    }

    public ReturnKeyType ReturnKey { get; set; }

    /// <summary>A hint for keyboards on the screen; any text can be typed.</summary>
    public bool Numeric { get; set; }

    /// <inheritdoc cref="Numeric"/>
    public TextAutocorrectionType Autocorrection { get; set; }

    public string Text
    {
        get => GetText();
        set => SetText(value);
    }

    public string GetText() => _line.Text;

    /// <summary>A text that is too long is refused whole.</summary>
    public void SetText(string text)
    {
        var before = _line.Text;
        if (before != text && _line.SetText(text))
            TellText(before);
    }

    public void SelectAll() => _line.Select(0, _line.Text.Length);

    public bool LengthExceeded(string text) => _line.LengthExceeded(text);

    public bool GetFocus() => _isFocus;

    /// <summary>Gives the field the focus, or takes it away.</summary>
    public void TurnKeyboard(bool on)
    {
        if (on)
        {
            MouseManager.SetFocus(this);
            return;
        }

        if (!_isFocus)
            return;
        MouseManager.SetFocus(null);

        // While its button is held, that one was told.
        OnLoseFocus();
    }

    public void SetVisibility(bool visible) => Line?.SetActive(visible);

    public void SetTextSize(float size) => TextSize = size;

    public override bool IsFocusable => true;
    public override void OnGetFocus()
    {
        if (_isFocus)
            return;
        _isFocus = true;
        Line?.ShowCaret();
        Input.StartText(Line?.CaretRect ?? default);
        OnFocusChanged?.Invoke(this, true, false);
    }

    public override void OnLoseFocus()
    {
        if (!_isFocus)
            return;
        _isFocus = false;
        Input.StopText();
        OnFocusChanged?.Invoke(this, false, false);
    }

    public override void ColorizeByTag(Func<string, Color> colorByKey)
    {
        base.ColorizeByTag(colorByKey);
        if (CharacterSizeTag.Length > 0)
            TextSize = Styles.Instance.FontSizeByKey(CharacterSizeTag);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MouseControl = true;
        Line = this.GetChild<LineView>("text") ?? Line;
        ClearButton = this.GetChild<Button>("ClearButton") ?? ClearButton;
        PlaceHolder = this.GetChild<SpriteText>("PlaceHolder") ?? PlaceHolder;
        PlaceHolder?.SetActive(EnablePlaceholderOnStart && _line.Text.Length == 0);
        if (ClearButton == null)
            return;
        ClearButton.Alpha = _line.Text.Length > 0 ? 1 : 0;
        ClearButton.OnButtonClick = _ => Clear();

        // The button has taken the focus; who clears a text wants to write another one.
        ClearButton.OnButtonUp = _ => TurnKeyboard(true);
    }

    protected override void OnDisable()
    {
        // Also when the button in it has the focus.
        OnLoseFocus();
        base.OnDisable();
    }

    /// <summary>As the user's own change, which can be taken back.</summary>
    private void Clear()
    {
        var before = _line.Text;
        _line.Select(0, before.Length);
        _line.Insert("");
        TellText(before);
    }

    private void TellText(string before)
    {
        var text = _line.Text;
        if (text == before)
            return;
        PlaceHolder?.SetActive(text.Length == 0);
        if (ClearButton != null)
            ClearButton.Alpha = text.Length > 0 ? 1 : 0;
        Dispatcher.Add(() =>
        {
            if (this.IsAlive())
                OnTextChanged?.Invoke(this, text);
        });
    }
}
