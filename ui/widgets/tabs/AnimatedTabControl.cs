using System.Globalization;

namespace Ostrel;

/// <summary>Tabs made of texts, with a highlight that slides to the selected one and separators that fade away beside it.</summary>
/// <remarks>
/// The row is measured in tabs: tab i, named "i", stands at i and is 1 wide. Tabs are made once and used again; surplus ones are hidden.
/// </remarks>
public partial class AnimatedTabControl : TabControl
{
    private const string Table = "main";

    // In front of the tabs.
    private const float SwitcherDepth = -10;

    private readonly TextRow _titles = new();

    /// <summary>The touched tab's name, and what to call with the answer, at once or later.</summary>
    public Action<string, Action<bool>>? ShouldSelect { get; set; }

    /// <summary>A check box with the texts "on" and "off" somewhere below it.</summary>
    public Template? CheckBoxTemplate { get; set; }

    /// <summary>A line at the far edge of its control.</summary>
    public Template? SeparatorTemplate { get; set; }

    /// <summary>Parent of the tabs and separators.</summary>
    public Control? CheckBoxContainer { get; set; }

    public bool SeparatorsOn { get; set; } = true;

    /// <summary>The whole row is one button that steps to the next tab.</summary>
    public bool SwitcherMode { get; set; }

    // Keys of the style sheet; empty keeps what the template says.
    public string ColorOff { get; set; } = "";
    public string ColorOn { get; set; } = "";
    public string ColorSep { get; set; } = "";

    /// <summary>Keys of the titles in the main table of texts.</summary>
    public string[] Tags { get; set; } = [];

    /// <summary>Tabs that stand in the template already; they take the place of <see cref="Tags"/>.</summary>
    public CheckBox[] CheckBoxes { get; set; } = [];

    public Button? SwitcherButton { get; private set; }

    /// <summary>Takes in the tabs of the template.</summary>
    public void Init()
    {
        foreach (var element in CheckBoxes)
            Store(element);
    }

    /// <summary>Shows a tab for each title.</summary>
    public void Init(IReadOnlyList<string> localizedTags)
    {
        if (localizedTags.Count == 0 || CheckBoxContainer is not { } container)
            return;
        container.DesignSize = container.DesignSize with { X = localizedTags.Count };
        container.InitialSize = container.InitialSize with { X = localizedTags.Count };
        if (SwitcherMode)
            SwitcherButton ??= AddSwitcher(container.SceneObject);
        ShowTabs(container.SceneObject, localizedTags);
        if (SeparatorsOn)
            ShowSeparators(container.SceneObject, localizedTags.Count - 1);
        SceneObject.SetLayer(SceneObject.Layer);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    /// <summary>Whether the tabs of the template can be touched.</summary>
    public void SetMouseControlCheckBoxes(bool mouseControl)
    {
        foreach (var element in CheckBoxes)
            element.MouseControl = mouseControl;
    }

    /// <summary>Steps to the next of the tabs that are shown.</summary>
    public void SwitcherClick(Button who)
    {
        if (IndexOf(Selected) is not { } index)
        {
            Log.Error("AnimatedTabControl: can't parse Selected item!");
            return;
        }

        var shown = 0;
        foreach (var (_, element) in Elements)
            shown += element.SceneObject.Active ? 1 : 0;
        SelectElement(NameOf(shown == 0 ? index + 1 : (index + 1) % shown), true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (CheckBoxes.Length > 0)
            Init();
        else
            Init(Array.ConvertAll(Tags, tag => Localization.Localize(tag, Table)));
    }

    private static string NameOf(int index) => index.ToString(CultureInfo.InvariantCulture);

    private static int? IndexOf(string name) => int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var index) ? index : null;

    private Button AddSwitcher(SceneObject container)
    {
        var home = new SceneObject("SwitcherButton", container) { LocalPosition = new(0, 0, SwitcherDepth) };
        return home.Add<Button>(button =>
        {
            (button.Anchor, button.MouseControl) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], true);
            button.OnButtonClick = SwitcherClick;
        });
    }

    private void ShowTabs(SceneObject container, IReadOnlyList<string> titles)
    {
        for (var i = Elements.Count; i < titles.Count; i++)
        {
            if (MakeCell<CheckBox>(CheckBoxTemplate, container, i, NameOf(i)) is not { } element)
                return;
            SetUp(element, "on", ColorOn);
            SetUp(element, "off", ColorOff);
            Store(element);
        }

        foreach (var (name, element) in Elements)
        {
            var isShown = IndexOf(name) is not { } index || index < titles.Count;
            if (IndexOf(name) is { } number)
            {
                var title = isShown ? titles[number] : "";
                element.GetChildRecursively<SpriteText>("on")?.Text = title;
                element.GetChildRecursively<SpriteText>("off")?.Text = title;
            }

            element.SceneObject.Active = isShown;
        }
    }

    private void SetUp(CheckBox element, string look, string color)
    {
        if (element.GetChildRecursively<SpriteText>(look) is not { } title)
            return;
        if (color.Length > 0)
            title.ColorTag = color;
        if (title.MinCharacterSize > 0)
            _titles.Add(title);
    }

    private void ShowSeparators(SceneObject container, int count)
    {
        for (var i = Separators.Count; i < count; i++)
        {
            if (MakeCell<Control>(SeparatorTemplate, container, i, "sep" + NameOf(i)) is not { } separator)
                return;
            var sprites = new List<SpriteBase>();
            separator.SceneObject.All(sprites);
            if (ColorSep.Length > 0 && sprites.Count > 0)
                sprites[0].ColorTag = ColorSep;
            Separators.Add(separator);
        }

        for (var i = 0; i < Separators.Count; i++)
            Separators[i].SceneObject.Active = i < count;
    }

    private static T? MakeCell<T>(Template? template, SceneObject container, int index, string name) where T : Control
    {
        if (template?.Create(container).Get<T>() is not { } cell)
            return null;
        cell.SceneObject.Name = name;
        cell.DesignSize = cell.DesignSize with { X = 1 };
        cell.BorderMin = cell.BorderMin with { X = index };
        return cell;
    }
}
