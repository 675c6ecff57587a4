namespace Ostrel;

/// <summary>One page on the screen: its field or its title, and its list.</summary>
public class SearchTabView : Control
{
    private SpriteText? _title;
    private Button? _editBackButton, _navigationBackButton;
    private SimpleWaitWheel? _wheel;

    public event Action? OnBackButton;
    public event Action<EditText, string>? OnSearchTextChanged;

    // From the template.
    public Control? EditBar { get; set; }
    public EditText? EditText { get; set; }
    public Control? NavigationBar { get; set; }
    public SearchList? SearchList { get; set; }
    public Control? TabBar { get; set; }
    public SafeZoneControl? SafeZoneControl { get; set; }

    public SearchList List => SearchList!;
    public SpriteText? Title => _title ??= NavigationBar?.GetChildRecursively<SpriteText>("Title");
    public string? SearchText => EditText?.Text;

    public ISearchProvider? SearchProvider
    {
        get => SearchList?.SearchProvider;
        set => SearchList?.SearchProvider = value;
    }

    public bool IsEditable
    {
        get => EditText is { IsRunning: true };
        set => EditText?.SetVisibility(value && IsEditable);
    }

    /// <summary>Points to the right.</summary>
    public float Shift { set => (BorderMin, BorderMax) = (BorderMin with { X = value }, BorderMax with { X = -value }); }

    public SearchTab? Tab
    {
        get => SearchList?.Tab;
        set
        {
            if (SearchList is not { } list || list.Tab == value)
                return;
            list.Tab?.Loaded -= OnTabUpdated;
            list.Tab = value;
            if (value == null)
                return;
            value.Loaded += OnTabUpdated;
            value.Load();
            SearchProvider?.SetActiveNavigationBar(NavigationBar, value.IsSearchable);
            TabBar?.SetActive(value.IsSearchable);
            EditBar?.SetActive(value.IsSearchable);
            UpdateListInset(value.IsSearchable && TabBar != null);
            SearchProvider?.LocalizeTitle(Title, value.Title);
            ResetContent();
        }
    }

    /// <summary>The way back leads out of a text first.</summary>
    public void HandleBackButton(Button sender)
    {
        if ((sender == _editBackButton || sender == _navigationBackButton) && !string.IsNullOrEmpty(SearchText))
        {
            SetText("");
            EditText!.SetVisibility(false);
            EditText.SetVisibility(true);
        }
        else
            OnBackButton?.Invoke();
    }

    public void SetText(string text) => EditText?.Text = text;
    public void OrientationChanged() => UpdateListInset(Tab?.IsSearchable == true && TabBar is { IsRunning: true });

    public virtual void ResetContent()
    {
        SearchList?.ResetContent();
        SearchList?.ScrollToPos(0, animated: false, discrete: false);
    }

    /// <summary>What the list leaves free below, for the bar of the tabs or the edge of the screen.</summary>
    public virtual void UpdateListInset(bool enabled)
    {
        if (SearchList is not { } list)
            return;
        var bar = SafeZoneControl ?? TabBar;
        var inset = enabled && bar is { } shown && shown.Anchor[1] == AnchorRule.MIN_SIDE
            ? (shown.DesignSize.Y + (SafeZoneControl?.BorderMin.Y ?? 0)) * (TabBar ?? shown).PixelScale
            : SafeZones.GetInterfaceSafeZoneInsets().Bottom;
        list.MaxInset = inset / list.PixelScale;
    }

    protected virtual void OnTabUpdated() => SearchList?.ResetContent();

    protected override void OnCreate()
    {
        base.OnCreate();
        SearchList ??= this.GetChildRecursively<SearchList>("List");
        NavigationBar ??= this.GetChildRecursively<Control>("NavigationBar");
        TabBar ??= this.GetChild<Control>("TabBar", canBeMissing: true) ?? Parent?.GetChild<Control>("TabBar", canBeMissing: true);
        EditBar ??= this.GetChildRecursively<Control>("EditBar");
    }

    protected override void OnStart()
    {
        SearchProvider?.InitTitle(Title);
        if (EditBar is { } edit)
        {
            EditText ??= edit.GetChildRecursively<EditText>("EditField");
            if (EditText is { } field)
            {
                SearchProvider?.SetPlaceHolder(field);
                (field.ReturnKey, field.OnTextChanged) = (EditText.ReturnKeyType.Search, (who, text) => OnSearchTextChanged?.Invoke(who, text));
            }
            _editBackButton = edit.GetChild<Button>("BackButton", canBeMissing: true);
            _editBackButton?.OnButtonClick = HandleBackButton;
        }
        if (NavigationBar is { } bar)
        {
            _wheel = bar.GetChild<SimpleWaitWheel>("NavigationWaitWheel", canBeMissing: true);
            _wheel?.SetActive(false);
            _navigationBackButton = bar.GetChild<Button>("BackButton", canBeMissing: true);
            _navigationBackButton?.OnButtonClick = HandleBackButton;
        }
        Orientation.Instance?.OrientationChanged += OrientationChanged;
    }

    protected override void OnUpdate() => _wheel?.SetActive(Tab is { IsSearchable: false, HasLoaded: false });

    protected override void OnDestroy()
    {
        base.OnDestroy();
        SearchList?.Tab?.Loaded -= OnTabUpdated;
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= OrientationChanged;
    }
}
