namespace Ostrel;

/// <summary>A field for a line of text.</summary>
/// <remarks>
/// Its children are the line itself, "text", and as needed "ClearButton" and "PlaceHolder", the hint in an empty field.
/// Changes are told in the next frame, each of them with the text of that moment.
/// </remarks>
public partial class EditText : Colored, IEditText
{
    private readonly LineEditor _line = new();
    private bool isFocus;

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

    public LineView? line { get; set; }
    public Button? clearButton { get; set; }
    public SpriteText? placeHolder { get; set; }
    public bool enablePlaceholderOnStart { get; set; } = true;

    /// <summary>Key of the style sheet for the size; empty for none.</summary>
    public string characterSizeTag { get; set; } = "";

    /// <summary>In points.</summary>
    public float textSize { get; set; } = 20;

    public bool bold { get; set; }

    /// <summary>Below 0 there is no limit.</summary>
    public int maxCharacters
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

    public bool GetFocus() => isFocus;

    /// <summary>Gives the field the focus, or takes it away.</summary>
    public void TurnKeyboard(bool on)
    {
        if (on)
        {
            MouseManager.SetFocus(this);
            return;
        }

        if (!isFocus)
            return;
        MouseManager.SetFocus(null);

        // While its button is held, that one was told.
        OnLoseFocus();
    }

    public void SetVisibility(bool visible) => line?.SetActive(visible);

    public void SetTextSize(float size) => textSize = size;

    public override bool IsFocusable => true;
    public override void OnGetFocus()
    {
        if (isFocus)
            return;
        isFocus = true;
        line?.ShowCaret();
        Input.StartText(line?.CaretRect ?? default);
        OnFocusChanged?.Invoke(this, true, false);
    }

    public override void OnLoseFocus()
    {
        if (!isFocus)
            return;
        isFocus = false;
        Input.StopText();
        OnFocusChanged?.Invoke(this, false, false);
    }

    public override void ColorizeByTag(Func<string, Color> colorByKey)
    {
        base.ColorizeByTag(colorByKey);
        if (characterSizeTag.Length > 0)
            textSize = Styles.Instance.FontSizeByKey(characterSizeTag);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MouseControl = true;
        line = this.GetChild<LineView>("text") ?? line;
        clearButton = this.GetChild<Button>("ClearButton") ?? clearButton;
        placeHolder = this.GetChild<SpriteText>("PlaceHolder") ?? placeHolder;
        placeHolder?.SetActive(enablePlaceholderOnStart && _line.Text.Length == 0);
        if (clearButton == null)
            return;
        clearButton.alpha = _line.Text.Length > 0 ? 1 : 0;
        clearButton.OnButtonClick = _ => Clear();

        // The button has taken the focus; who clears a text wants to write another one.
        clearButton.OnButtonUp = _ => TurnKeyboard(true);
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
        placeHolder?.SetActive(text.Length == 0);
        if (clearButton != null)
            clearButton.alpha = text.Length > 0 ? 1 : 0;
        Dispatcher.Add(() =>
        {
            if (this.IsAlive())
                OnTextChanged?.Invoke(this, text);
        });
    }
}
