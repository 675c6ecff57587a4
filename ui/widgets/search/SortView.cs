namespace Ostrel;

/// <summary>A bar of buttons, one for each order of a page, of which one is on.</summary>
public sealed class SortView : Control
{
    private const float LargestText = 100;

    private readonly List<CheckBox> _buttons = [];
    private readonly List<string> _keys = [];
    private Control? _buttonHolder;
    private CheckBox? _selected;

    public delegate void OnItemSelectedDelegate(int index);

    public OnItemSelectedDelegate? OnItemSelected { get; set; }

    // From the template: the first button, those between, and the last one.
    public Template? SortButtonLeftTemplate { get; set; }
    public Template? SortButtonCenterTemplate { get; set; }
    public Template? SortButtonRightTemplate { get; set; }

    /// <summary>Holds the buttons, where the bar itself doesn't.</summary>
    public Control? SafeZone { get; set; }

    /// <summary>For a bar that is asked for before it comes alive.</summary>
    public void ForceInit() => _buttonHolder ??= SafeZone ?? this;

    /// <param name="items">Keys of the orders; null for none.</param>
    /// <param name="activeItem">Index of the one that is on.</param>
    public void Apply(string[]? items, int activeItem)
    {
        ForceInit();
        foreach (var button in _buttons)
            button.SetActive(false);
        if (items == null || SortButtonLeftTemplate == null || SortButtonCenterTemplate == null || SortButtonRightTemplate == null)
            return;

        var (texts, smallest, left) = (new List<SpriteText>(), LargestText, 0f);
        for (var i = 0; i < items.Length; i++)
        {
            if (i == _buttons.Count)
                AddButton(i == 0 ? SortButtonLeftTemplate : i == items.Length - 1 ? SortButtonRightTemplate : SortButtonCenterTemplate);
            _keys[i] = items[i];
            var button = _buttons[i];
            button.SetActive(true);
            button.SetOn(i == activeItem);
            texts.Clear();
            button.SceneObject.All(texts);
            foreach (var text in texts)
            {
                text.Text = Localization.Localize(items[i]);
                smallest = Math.Min(smallest, text.RealCharacterSize);
            }
            button.BorderMin = button.BorderMin with { X = left };
            button.DesignSize = new(_buttonHolder!.DesignSize.X / items.Length, _buttonHolder.DesignSize.Y);
            left += button.DesignSize.X;
        }

        // All in the size of the one that needs the smallest.
        texts.Clear();
        foreach (var button in _buttons)
            button.SceneObject.All(texts);
        foreach (var text in texts)
            text.BaseCharacterSize = smallest;
        if (activeItem >= 0 && activeItem < _buttons.Count)
            _selected = _buttons[activeItem];
    }

    public void ButtonClick(Button who)
    {
        if (_selected != who)
            _selected?.SetOn(false);
        _selected = who as CheckBox;
        _selected?.SetOn(true);
        OnItemSelected?.Invoke(_selected == null ? -1 : _buttons.IndexOf(_selected));
    }

    /// <summary>Swaps the looks of a button at rest and pressed.</summary>
    public static void Switch(Button button) => button.SetButtonStates(button.Pressed, button.Normal);

    protected override void OnCreate()
    {
        base.OnCreate();
        ForceInit();
    }

    private void AddButton(Template template)
    {
        var made = template.Create(_buttonHolder!.SceneObject);
        UIUtils.ColorizeRecursively(made, Styles.Instance.ColorByKey);
        var button = made.Get<CheckBox>()!;
        button.OnButtonClick = ButtonClick;
        _buttons.Add(button);
        _keys.Add("");
    }
}
