namespace Ostrel.NoctovaPro;

// The field has the keys when somebody types, and gives them back.
public sealed partial class SearchTabControl
{
    private bool _isTypedBeside;
    private bool _hasTextInput;

    // The frame in which Return was pressed.
    private int _rowWantedIn = int.MaxValue;

    /// <summary>Letters that nobody else takes belong to the field.</summary>
    public Func<bool>? MayTakeKeys { get; set; }

    public void TurnOnKeyboard() => EditText?.TurnKeyboard(true);
    public void ShowHideKeyboard(bool active) => EditText?.TurnKeyboard(active);

    /// <summary>The old word is there to be read again, and the next letter begins a new one, also where the keyboard is in a row again.</summary>
    public void SelectWord()
    {
        if (EditText is not { Text.Length: > 0 } field || Input.PointerIsTouch)
            return;
        field.SelectAll();
        if (SceneObject.FindAny<BaseInterface>() is not { KeyboardControl: Button })
            field.TurnKeyboard(true);
    }

    /// <summary>What came before the field could take it.</summary>
    /// <param name="isFinished">Return came behind it.</param>
    public void Take(string typed, bool isFinished)
    {
        if (EditText is not { } field)
            return;
        _isTypedBeside = true;
        field.TurnKeyboard(true);
        field.Text += typed;

        // The field tells of its text in the next frame, and a new text begins without it.
        if (isFinished)
            Dispatcher.Add(() => _rowWantedIn = Clock.Frame);
    }

    /// <summary>Another screen or a dialog lies over the field, or does no more.</summary>
    public void EnableEditText(bool enable)
    {
        if (!enable)
            EditText?.TurnKeyboard(false);
    }

    private void FocusChanged(bool isOn)
    {
        // The letter comes in a moment, and with it the layout for texts.
        if (!_isTypedBeside)
            CheckState(EditText?.Text ?? "", isOn);
    }

    private void OnShowHideKeyboard() => EditText?.TurnKeyboard(false);

    private bool OnReturnButtonClick(EditText field)
    {
        _rowWantedIn = Clock.Frame;
        return false;
    }

    /// <summary>Return in the field opens the first row, as soon as that stands.</summary>
    private void OpenFirstRow()
    {
        // Right after a start the best may still join the search.
        if (_rowWantedIn != int.MaxValue && _searchProvider is { IsComplete: false })
            _rowWantedIn = Clock.Frame + 1;

        // The list lays out what was typed last at the end of a frame, and a frame may be too short for all rows.
        if (Clock.Frame <= _rowWantedIn || SearchList is not { } list || (list.FirstRow == null && !list.HasAllRows))
            return;
        _rowWantedIn = int.MaxValue;
        if (Tab == Results && list.FirstRow is { } row)
            row.OnButtonClick?.Invoke(row);
    }

    /// <summary>Nobody has to click the field before typing.</summary>
    private void TakeLetters()
    {
        if (EditText is not { } field || field.GetFocus() || MouseManager.FocusControl is IEditText || MayTakeKeys?.Invoke() != true || Input.PointerIsTouch)
        {
            if (_hasTextInput && EditText?.GetFocus() != true && MouseManager.FocusControl is not IEditText)
                StopTextInput();
            _hasTextInput = false;
            return;
        }
        if (!_hasTextInput)
            Input.StartText(default);
        _hasTextInput = true;
        if (Input.Text.Trim().Length == 0 && Input.Composition.Text.Length == 0 && !EditText.IsCommandDown)
            return;
        _isTypedBeside = true;
        field.TurnKeyboard(true);
    }

    private void StopTextInput()
    {
        if (_hasTextInput)
            Input.StopText();
        _hasTextInput = false;
    }
}
