namespace Ostrel;

/// <summary>A row of check boxes of which exactly one is on. They are known by the names of their objects.</summary>
public class TabControl : Control
{
    /// <summary>A tab was chosen by touch.</summary>
    public Action<TabControl, Button>? OnElementSelected { get; set; }

    public Action<TabControl, Button>? OnElementDown { get; set; }

    /// <summary>The name of the selected tab. There may be none of that name, or not yet.</summary>
    public string Selected { get; set; } = "";

    public OrderedDictionary<string, CheckBox> Elements { get; } = [];

    /// <summary>Takes a check box in as a tab; it becomes the selected one when there is none.</summary>
    public void AddElement(CheckBox? element)
    {
        if (element == null)
            return;
        Store(element);
        if (GetSelected() == null)
            SelectElement(element, true);
    }

    /// <param name="addToHierarchy">Puts the tab below this control and on its layer first.</param>
    public void AddElement(CheckBox? element, bool addToHierarchy)
    {
        if (element != null && addToHierarchy)
        {
            element.SceneObject.SetParent(SceneObject);
            element.SceneObject.SetLayer(SceneObject.Layer);
        }

        AddElement(element);
    }

    public CheckBox? GetSelected() => Elements.GetValueOrDefault(Selected);

    public bool IsElementExists(string name) => Elements.ContainsKey(name);

    /// <param name="animation">For descendants that move something.</param>
    public virtual void SelectElement(CheckBox? element, bool animation)
    {
        if (element == null)
            return;
        Selected = element.SceneObject.Name;
        if (Elements.ContainsValue(element))
            TurnOn(element);
    }

    /// <summary>A name without a tab is kept for the tab that may come, and changes no check box.</summary>
    public virtual void SelectElement(string name, bool animation)
    {
        Selected = name;
        if (GetSelected() is { } element)
            TurnOn(element);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var child in SceneObject.Children)
            if (child.Get<CheckBox>() is { } element)
                Store(element);
    }

    protected override void OnStart()
    {
        if (Selected.Length > 0)
            SelectElement(Selected, true);
    }

    protected virtual void OnButtonDown(Button sender) => OnElementDown?.Invoke(this, sender);

    protected virtual void OnButtonClick(Button sender)
    {
        SelectElement(sender as CheckBox, true);
        OnElementSelected?.Invoke(this, sender);
    }

    private protected void Store(CheckBox element)
    {
        (element.OnButtonDown, element.OnButtonClick) = (OnButtonDown, OnButtonClick);
        Elements[element.SceneObject.Name] = element;
    }

    private protected void TurnOn(CheckBox selected)
    {
        foreach (var (_, element) in Elements)
            element.SetOn(element == selected);
    }
}
