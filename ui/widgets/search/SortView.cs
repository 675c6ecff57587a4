namespace Ostrel;

/// <summary>A bar of buttons, one for each order of a page, of which one is on.</summary>
public sealed class SortView : Control
{
    private const float LargestText = 100;

    private readonly List<CheckBox> buttons = [];
    private readonly List<string> keys = [];
    private Control? _buttonHolder;
    private CheckBox? selected;

    public delegate void OnItemSelectedDelegate(int index);

    public OnItemSelectedDelegate? OnItemSelected { get; set; }

    // From the template: the first button, those between, and the last one.
    public Template? sortButtonLeftTemplate { get; set; }
    public Template? sortButtonCenterTemplate { get; set; }
    public Template? sortButtonRightTemplate { get; set; }

    /// <summary>Holds the buttons, where the bar itself doesn't.</summary>
    public Control? safeZone { get; set; }

    /// <summary>For a bar that is asked for before it comes alive.</summary>
    public void ForceInit() => _buttonHolder ??= safeZone ?? this;

    /// <param name="items">Keys of the orders; null for none.</param>
    /// <param name="activeItem">Index of the one that is on.</param>
    public void Apply(string[]? items, int activeItem)
    {
        ForceInit();
        foreach (var button in buttons)
            button.SetActive(false);
        if (items == null || sortButtonLeftTemplate == null || sortButtonCenterTemplate == null || sortButtonRightTemplate == null)
            return;

        var (texts, smallest, left) = (new List<SpriteText>(), LargestText, 0f);
        for (var i = 0; i < items.Length; i++)
        {
            if (i == buttons.Count)
                AddButton(i == 0 ? sortButtonLeftTemplate : i == items.Length - 1 ? sortButtonRightTemplate : sortButtonCenterTemplate);
            keys[i] = items[i];
            var button = buttons[i];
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
        foreach (var button in buttons)
            button.SceneObject.All(texts);
        foreach (var text in texts)
            text.BaseCharacterSize = smallest;
        if (activeItem >= 0 && activeItem < buttons.Count)
            selected = buttons[activeItem];
    }

    public void ButtonClick(Button who)
    {
        if (selected != who)
            selected?.SetOn(false);
        selected = who as CheckBox;
        selected?.SetOn(true);
        OnItemSelected?.Invoke(selected == null ? -1 : buttons.IndexOf(selected));
    }

    /// <summary>Swaps the looks of a button at rest and pressed.</summary>
    public static void Switch(Button button) => button.SetButtonStates(button.pressed, button.normal);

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
        buttons.Add(button);
        keys.Add("");
    }
}
