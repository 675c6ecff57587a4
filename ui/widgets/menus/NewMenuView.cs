namespace Ostrel;

/// <summary>A panel that shows a menu: pages that slide in from the right and out again.</summary>
public class NewMenuView : Panel
{
    private readonly List<NewMenuTab> _stack = [];
    private readonly Dictionary<string, NewMenuTab> _tabs = [];
    private readonly AnimatedFloat _shiftAnimation = new();

    // The pages of a running slide: the lower one of the stack, and the one above it.
    private NewMenuTab? _leftTab;
    private NewMenuTab? _rightTab;
    private JsonMenuDescription? _jsonDescription;
    private IMenuController? _controller;
    private IMenuBuilder? _builder;

    /// <summary>Pages stand in it; in this panel if there is none.</summary>
    public SafeZoneControl? SafeZoneControl { get; set; }

    /// <summary>Cuts the lists; each makes its own if there is none.</summary>
    public ClippingPanel? ListClippingPanel { get; set; }

    /// <summary>Section headers stay in view.</summary>
    public bool FloatingHeader { get; set; } = true;

    /// <summary>The page on top.</summary>
    public NewMenuTab? CurrentTab => _stack.Count > 0 ? _stack[^1] : null;
    public bool IsListAnimating => _shiftAnimation.Processing;

    /// <summary>In points.</summary>
    public float Width => Size(true).X;

    /// <param name="path">The menu's file; "menu.json" without one.</param>
    public void Init(IMenuController controller, IMenuBuilder builder, string? path) =>
        (_controller, _builder, _jsonDescription) = (controller, builder, new(path ?? "menu.json"));

    /// <summary>Opens a list of the menu as the page on top. Refused, and reported, for a name that the menu doesn't have, and while pages slide.</summary>
    /// <param name="title">Key of the title; the list's name without one.</param>
    public virtual void OpenItem(string itemName, string? title, bool immediately, bool createDefaultBar, Control? titleBar, bool isTitleUpper)
    {
        // A menu without lists has been reported.
        if (_jsonDescription?.DJson == null)
            return;
        if (IsListAnimating || (FindTab(itemName) ?? MakeTab(itemName, createDefaultBar, titleBar)) is not { } tab)
        {
            Log.Error($"The menu can't open {itemName} now");
            return;
        }

        _leftTab = CurrentTab;
        _leftTab?.Close();
        _rightTab = tab;
        var shown = Localization.Localize(title ?? itemName);
        tab.Title = isTitleUpper ? shown.InCapitals() : shown;
        tab.Shift = Width;
        tab.SetActive(true);
        tab.Open();
        if (immediately)
            FinishOpening();
        else
            Slide(0, -1, FinishOpening);
    }

    /// <summary>One page back, or out of the menu.</summary>
    public void OnBackButton()
    {
        if (IsListAnimating)
            return;
        ServiceInitializer.Instance<IAudio>()?.PlayClick();
        if (_stack.Count < 2)
        {
            Close();
            return;
        }

        _rightTab = _stack[^1];
        _stack.RemoveAt(_stack.Count - 1);
        _rightTab.Close();
        _leftTab = CurrentTab!;
        _leftTab.SetActive(true);
        _leftTab.Open();
        _leftTab.Shift = -Width;
        Slide(-1, 0, () =>
        {
            _rightTab.SetActive(false);
            (_leftTab, _rightTab) = (null, null);
        });
    }

    public override void OnBackButtonPressed() => OnBackButton();
    public void ResetContent() => CurrentTab?.ResetContent();

    /// <summary>A row of the first section.</summary>
    public void ScrollToRow(int row) => CurrentTab?.ScrollToRow(row);

    public NewMenuTab AddChild(string name, Control content, Control? titleBar, bool createDefaultBar)
    {
        var tab = CreateMenuTab(name, content);
        tab.SceneObject.Active = false;
        tab.SceneObject.SetParent(TabParentTransform(name));
        tab.SceneObject.LocalPosition = default;
        tab.Init(content, titleBar, createDefaultBar);
        (tab.Anchor, tab.DesignSize) = ([AnchorRule.BOTH_SIDE, AnchorRule.BOTH_SIDE], DesignSize);
        _tabs[name] = tab;
        tab.SetBackAction(OnBackButton);
        if (content is ListControl list)
        {
            list.ClippingPanel = ListClippingPanel ?? this.GetChild<ClippingPanel>("ListClippingPanel");

            // The rows come alive with the page.
            list.SceneObject.Active = true;
        }

        return tab;
    }

    public NewMenuList CreateList(string listName, IReadOnlyList<object?>? listSections)
    {
        var list = InstantiateList(listName);
        list.Init(listName, listSections, _controller!, _builder!);
        (list.MouseControl, list.FloatingHeader) = (true, FloatingHeader);
        return list;
    }

    protected virtual NewMenuTab CreateMenuTab(string name, Control content) => new SceneObject(name).Add<NewMenuTab>();
    protected virtual SceneObject TabParentTransform(string name) => SafeZoneControl?.SceneObject ?? SceneObject;

    /// <summary>Switched off until its page is there.</summary>
    protected virtual NewMenuList InstantiateList(string listName) => new SceneObject(listName) { Active = false }.Add<NewMenuList>();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (this.GetChild<Sprite>("PanelShadow") is not { } shadow)
            return;

        // On the edge that faces the rest of the screen.
        var isRight = Anchor[0] == AnchorRule.MAX_SIDE;
        shadow.Anchor[0] = isRight ? AnchorRule.MIN_SIDE : AnchorRule.MAX_SIDE;
        shadow.BorderMin = shadow.BorderMin with { X = isRight ? -12 : 0 };
        shadow.BorderMax = shadow.BorderMax with { X = isRight ? 0 : -12 };
        shadow.SceneObject.LocalScale = new(isRight ? -1 : 1, 1, 1);
    }

    protected override void OnStart()
    {
        if (_controller != null)
            OpenItem("MENU", null, true, _controller.UseDefaultRootTitleBar, null, false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsListAnimating)
            return;
        Shift(_shiftAnimation.Update(Clock.Delta));
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        CurrentTab?.Open();
    }

    protected override void DidClose()
    {
        CurrentTab?.Close();
        base.DidClose();
    }

    private NewMenuTab? FindTab(string name) => _tabs.GetValueOrDefault(name);

    private NewMenuTab? MakeTab(string name, bool createDefaultBar, Control? titleBar)
    {
        if (!_jsonDescription!.DJson!.TryGetValue(name, out var sections))
            return null;
        return AddChild(name, CreateList(name, sections as List<object?>), titleBar, createDefaultBar);
    }

    private void FinishOpening()
    {
        _leftTab?.SetActive(false);
        _stack.Add(_rightTab!);
        _rightTab!.Shift = 0;
        (_leftTab, _rightTab) = (null, null);
    }

    private void Slide(float from, float to, Action whenThere)
    {
        _shiftAnimation.OnFinish = () => whenThere();
        _shiftAnimation.StartAnimation(to, from, AnimationCurve, OpeningTime);
    }

    private void Shift(float animationState)
    {
        _leftTab?.Shift = animationState * Width;
        _rightTab?.Shift = (animationState + 1) * Width;
    }
}
