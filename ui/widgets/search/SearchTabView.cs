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
    public Control? _editBar { get; set; }
    public EditText? _editText { get; set; }
    public Control? _navigationBar { get; set; }
    public SearchList? _list { get; set; }
    public Control? _tabBar { get; set; }
    public SafeZoneControl? _safeZoneControl { get; set; }

    public SearchList List => _list!;
    public SpriteText? Title => _title ??= _navigationBar?.GetChildRecursively<SpriteText>("Title");
    public string? SearchText => _editText?.Text;

    public ISearchProvider? SearchProvider
    {
        get => _list?.searchProvider;
        set => _list?.searchProvider = value;
    }

    public bool IsEditable
    {
        get => _editText is { IsRunning: true };
        set => _editText?.SetVisibility(value && IsEditable);
    }

    /// <summary>Points to the right.</summary>
    public float Shift { set => (BorderMin, BorderMax) = (BorderMin with { X = value }, BorderMax with { X = -value }); }

    public SearchTab? Tab
    {
        get => _list?.Tab;
        set
        {
            if (_list is not { } list || list.Tab == value)
                return;
            list.Tab?.Loaded -= OnTabUpdated;
            list.Tab = value;
            if (value == null)
                return;
            value.Loaded += OnTabUpdated;
            value.Load();
            SearchProvider?.SetActiveNavigationBar(_navigationBar, value.IsSearchable);
            _tabBar?.SetActive(value.IsSearchable);
            _editBar?.SetActive(value.IsSearchable);
            UpdateListInset(value.IsSearchable && _tabBar != null);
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
            _editText!.SetVisibility(false);
            _editText.SetVisibility(true);
        }
        else
            OnBackButton?.Invoke();
    }

    public void SetText(string text) => _editText?.Text = text;
    public void OrientationChanged() => UpdateListInset(Tab?.IsSearchable == true && _tabBar is { IsRunning: true });

    public virtual void ResetContent()
    {
        _list?.ResetContent();
        _list?.ScrollToPos(0, animated: false, discrete: false);
    }

    /// <summary>What the list leaves free below, for the bar of the tabs or the edge of the screen.</summary>
    public virtual void UpdateListInset(bool enabled)
    {
        if (_list is not { } list)
            return;
        var bar = _safeZoneControl ?? _tabBar;
        var inset = enabled && bar is { } shown && shown.Anchor[1] == AnchorRule.MIN_SIDE
            ? (shown.DesignSize.Y + (_safeZoneControl?.BorderMin.Y ?? 0)) * (_tabBar ?? shown).PixelScale
            : SafeZones.GetInterfaceSafeZoneInsets().bottom;
        list.maxInset = inset / list.PixelScale;
    }

    protected virtual void OnTabUpdated() => _list?.ResetContent();

    protected override void OnCreate()
    {
        base.OnCreate();
        _list ??= this.GetChildRecursively<SearchList>("List");
        _navigationBar ??= this.GetChildRecursively<Control>("NavigationBar");
        _tabBar ??= this.GetChild<Control>("TabBar", canBeMissing: true) ?? parent?.GetChild<Control>("TabBar", canBeMissing: true);
        _editBar ??= this.GetChildRecursively<Control>("EditBar");
    }

    protected override void OnStart()
    {
        SearchProvider?.InitTitle(Title);
        if (_editBar is { } edit)
        {
            _editText ??= edit.GetChildRecursively<EditText>("EditField");
            if (_editText is { } field)
            {
                SearchProvider?.SetPlaceHolder(field);
                (field.ReturnKey, field.OnTextChanged) = (EditText.ReturnKeyType.Search, (who, text) => OnSearchTextChanged?.Invoke(who, text));
            }
            _editBackButton = edit.GetChild<Button>("BackButton", canBeMissing: true);
            _editBackButton?.OnButtonClick = HandleBackButton;
        }
        if (_navigationBar is { } bar)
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
        _list?.Tab?.Loaded -= OnTabUpdated;
        if (Orientation.HasInstance)
            Orientation.Instance!.OrientationChanged -= OrientationChanged;
    }
}
