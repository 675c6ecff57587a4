namespace Ostrel.NoctovaPro;

/// <summary>A menu that the navigation opens. Its rows come from a file. It begins at the top, and comes back scrolled as it was left.</summary>
public abstract class MenuBase : NewMenuView, INavigationPanel
{
    private IMenuState? _state;
    private string? _shownList;

    public MenuBar? MenuBar { get; set; }

    /// <summary>Holds the rows.</summary>
    public Control? Content { get; set; }

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    /// <summary>The name of the list in the file, and the key of the title.</summary>
    protected abstract string TabName { get; }
    protected abstract string MenuDescription { get; }
    protected abstract IMenuController MenuControllerInstance { get; }

    public virtual void SetState(IPanelState panelState, Action? completion)
    {
        if (_shownList == null)
            Init(MenuControllerInstance, MenuBuilder.Instance, $"menus/{MenuDescription}");
        if (_shownList != TabName)
            OpenItem(TabName, TabName, true, true, null, false);
        _shownList = TabName;

        SetMenuListState(panelState);
        completion?.Invoke();
    }

    protected virtual void SetMenuListState(IPanelState panelState)
    {
        _state = panelState as IMenuState;
        (CurrentTab?.Content as MenuList)?.ScrollToPos(_state?.ScrollPosition ?? 0, false, false);
    }

    protected virtual void OnListScrolled(float scrollPosition) => _state?.ScrollPosition = scrollPosition;

    protected override void OnCreate()
    {
        base.OnCreate();
        MenuBar?.Reset(Localization.Localize(TabName));
    }

    /// <summary>The first state opens the list.</summary>
    protected override void OnStart() { }

    /// <summary>The navigation shows and hides it.</summary>
    protected override void UpdateAppearanceProgress(float animationState) { }

    protected override NewMenuTab CreateMenuTab(string name, Control content) => new SceneObject(name).Add<MenuTab>();
    protected override SceneObject TabParentTransform(string name) => Content?.SceneObject ?? base.TabParentTransform(name);

    protected override NewMenuList InstantiateList(string listName) => new SceneObject(listName) { Active = false }.Add<MenuList>(list =>
    {
        list.MaxInset = InterfaceScript.ListInset;
        list.ListScrolled += OnListScrolled;
    });
}
