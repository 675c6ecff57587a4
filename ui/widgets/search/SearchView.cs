/*
 * Runs a search panel on two SearchTabViews that take turns: CurrentView is on show while NextTab
 * waits beside it. OpenTab puts a page into NextTab and starts the animation, OnUpdate feeds its
 * value to Shift, and FinishShift swaps the two. Typing slides nothing: OnSearchTextChanged puts
 * the provider's results into the current view, with the covered page as their Parent, and empty
 * text brings that page back. OnStart takes the check boxes and the first page from the provider,
 * so it has to be set by then.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>A ready-made search screen: pages behind tabs, groups that slide in, an order for each page, and the results while somebody types.</summary>
public class SearchView : Panel
{
    private const int ItemsInAFrame = 100;

    private readonly AnimatedFloat _shiftAnimation = new();
    private readonly Dictionary<Button, SearchTab> _checkBoxToTab = [];

    // The order of the page under the results; -1 while nobody types.
    private int _lastSortTabIndex = -1;
    private Vector2 _prevSize;
    private bool _moveLeft;
    private float _shift;
    /// <summary>
    /// The width the pages were last placed for; OnUpdate compares it with the present one to
    /// notice a resize.
    /// </summary>
    private float _lastPanelWidth;
    private ISearchProvider? _searchProvider;
    /// <summary>
    /// Kept in a field so that SetText can take the very same delegate off OnDidOpen again.
    /// </summary>
    private Action<Panel>? _whenOpen;
    private Action? _whenThere;

    // From the template.
    public SearchTabView? CurrentView { get; set; }

    /// <summary>Slides in.</summary>
    public SearchTabView? NextTab { get; set; }
    public TabControl? TabBar { get; set; }
    public SafeZoneControl? TabBarSafeZoneControl { get; set; }
    public ClippingPanel? NavClippingPanel { get; set; }
    public ClippingPanel? ClippingPanel { get; set; }
    public SortView? SortView { get; set; }
    public SearchList? SearchList { get; set; }

    /// <summary>A field within the list's room.</summary>
    public Control? InListSearch { get; set; }

    /// <summary>Seconds.</summary>
    public float AnimationTime { get; set; } = 0.2f;

    /// <summary>The part of the texture with the icon of each tab.</summary>
    public Rect[] CheckBoxRects { get; set; } = [];

    public ISearchProvider? SearchProvider
    {
        get => _searchProvider;
        set
        {
            _searchProvider = value;
            CurrentView?.SearchProvider = value;
            NextTab?.SearchProvider = value;
        }
    }

    public SearchList? CurrentList => CurrentView?.List;
    public SearchTab? CurrentTab => CurrentView?.Tab;
    public bool IsSwitchingTabs => _shiftAnimation.Processing;

    /// <summary>0 to 1: how far the next page has come in.</summary>
    public float Shift
    {
        get => _shift;
        // Places both pages side by side. At a width of 400 and a value of 0.25, moving left puts
        // the current page at -100 and the next at 300; moving right gives 100 and -300. Values
        // outside 0 to 1 are clamped for the placing only, _shift keeps them as they came.
        set
        {
            _shift = value;
            _lastPanelWidth = Size(true).X;
            var way = Math.Clamp(value, 0, 1);
            var width = _moveLeft ? _lastPanelWidth : -_lastPanelWidth;
            CurrentView?.Shift = -width * way;
            NextTab?.Shift = width * (1 - way);
        }
    }

    public void ScrollToStart()
    {
        CurrentView?.List.ScrollToPos(0, animated: false, discrete: false);
        NextTab?.List.ScrollToPos(0, animated: false, discrete: false);
    }

    public void ResetContent()
    {
        CurrentView?.List.ResetContent();
        NextTab?.List.ResetContent();
    }

    public Control? GetCurrentListItem(int section, int index) => null;

    /// <summary>Searches as if it had been typed, on a page with a field.</summary>
    public void SearchByText(string text)
    {
        if (CurrentTab is { IsRoot: false, IsSearchable: false, Parent: { } above })
        {
            // OpenTab only starts the slide, so the text waits here until FinishShift has made the
            // parent page the current one.
            _whenThere = SetText;
            OpenTab(above, moveLeft: false);
        }
        else if (IsOpening)
        {
            // OnSearchTextChanged drops text unless IsOpened, so during the opening the search has
            // to wait for OnDidOpen.
            _whenOpen = _ => SetText();
            OnDidOpen += _whenOpen;
        }
        else
            SetText();

        void SetText()
        {
            // Both waiting actions are cleared before the text is set, so that a later opening or
            // slide doesn't repeat the search.
            OnDidOpen -= _whenOpen;
            (_whenOpen, _whenThere) = (null, null);
            ScrollToStart();
            ResetContent();
            CurrentView?.SetText(text);
        }
    }

    /// <summary>
    /// Swaps the results in and out and parks the page's order meanwhile. With a page in order 2,
    /// the first letter stores 2 in _lastSortTabIndex and sets the page to 0; later letters only
    /// renew SearchText, and emptying the field restores 2 and returns the index to -1.
    /// </summary>
    public void OnSearchTextChanged(EditText who, string text)
    {
        if (!IsOpened || CurrentView is not { } view || _searchProvider?.SearchResults is not { } results)
            return;
        if (text.Length > 0)
        {
            results.SearchText = text;
            // Only on the first letter, or the results would become their own Parent. The right
            // side is read first, so Parent gets the page that was shown until now.
            if (view.Tab != results)
                (results.Parent, view.Tab) = (view.Tab, results);
            ShowTab(false);
            if (_lastSortTabIndex == -1)
            {
                _lastSortTabIndex = 0;
                if (results.Parent is { CurrentSortingMode: not 0 and var mode } page)
                {
                    _lastSortTabIndex = mode;
                    SetSorting(page, 0);
                }
                // Has to follow SetSorting, whose UpdateSortView shows the bar for a page that has
                // orders.
                SortViewSetActive(false);
            }
            return;
        }
        // Without a parent there is nothing to go back to, as when the field is emptied on a root
        // page.
        if (view.Tab?.Parent is not { } parent)
            return;
        view.Tab = parent;
        SortViewSetActive(parent.SortingTypes != null);
        // At 0 the page was in its first order already and needs no reset.
        if (_lastSortTabIndex > 0)
            SetSorting(parent, _lastSortTabIndex);
        _lastSortTabIndex = -1;
        ShowTab(true);
    }

    /// <summary>
    /// Showing or hiding the bar changes the room above the rows, so the list is placed anew, but
    /// only on a real change.
    /// </summary>
    public void SortViewSetActive(bool isActive)
    {
        if (SortView is not { } sort || sort.SceneObject.Active == isActive)
            return;
        sort.SetActive(isActive);
        PlaceList(SearchList, hasField: true);
    }

    /// <summary>
    /// The order is stored in the page itself, so it is still there when the page is shown again.
    /// SortView sends -1 when what was clicked is no CheckBox.
    /// </summary>
    public void SortViewItemSelected(int index)
    {
        CurrentTab?.CurrentSortingMode = index;
        CurrentTab?.Reset();
        SearchList?.ScrollToPos(0, animated: false, discrete: false);
    }

    public void UpdateSortView(SearchTab? tab)
    {
        if (SortView is not { } sort)
            return;
        SortViewSetActive(tab?.SortingTypes != null);
        if (tab?.SortingTypes is { } types)
            sort.Apply(types, tab.CurrentSortingMode);
    }

    /// <summary>A check box in the bar for each page.</summary>
    public virtual void CreateCheckBoxes()
    {
        if (TabBar is not { } bar || _searchProvider is not { NumTabs: > 0 } provider
            || Resources.Load<Template>("Templates/Interface/CheckBox") is not { } template)
            return;
        var home = TabBarSafeZoneControl?.SceneObject ?? bar.SceneObject;
        // The bar's width is shared out evenly: 320 for four pages makes boxes of 80, and the
        // third begins at 160.
        for (var i = 0; i < provider.NumTabs; i++)
        {
            var made = template.Create(home);
            made.Name = $"Check Box {i}";
            made.SetLayer(bar.SceneObject.Layer);
            made.LocalPosition = new(0, 0, bar.SceneObject.LocalPosition.Z);
            var box = made.Get<CheckBox>()!;
            // Pages beyond the end of CheckBoxRects keep the template's picture, as do signs that
            // aren't sprites.
            foreach (var look in new[] { box.OffSign, box.OnSign })
                if (look is Sprite sprite && i < CheckBoxRects.Length)
                {
                    (sprite.UvLeft, sprite.UvTop, sprite.UvWidth, sprite.UvHeight) =
                        (CheckBoxRects[i].X, CheckBoxRects[i].Y, CheckBoxRects[i].Width, CheckBoxRects[i].Height);
                    sprite.UpdateMesh();
                }
            box.SetTitle(Localization.Localize(provider.GetTab(i).Title));
            box.Anchor[0] = AnchorRule.RATIO;
            box.DesignSize = box.DesignSize with { X = bar.DesignSize.X / provider.NumTabs };
            box.BorderMin = new(box.DesignSize.X * i, box.DesignSize.Y * i);
            bar.AddElement(box, addToHierarchy: TabBarSafeZoneControl == null);
            UIUtils.ColorizeRecursively(made, Styles.Instance.ColorByKey);
            // Must be entered before OnSearchTab is called below, which finds the page through
            // this table.
            _checkBoxToTab[box] = provider.GetTab(i);
            if (i > 0)
                continue;
            bar.SelectElement(box, false);
            OnSearchTab(bar, box, logAnalytics: false);
        }
        // Set after the loop, so that choosing the first box isn't logged as a click.
        bar.OnElementSelected = (who, sender) => OnSearchTab(who, sender, logAnalytics: true);
    }

    /// <summary>
    /// A missing or unknown sender gives a null page, which empties the view and hides the orders.
    /// The comparison comes before the page is assigned, since CurrentTab reads it from the view. A
    /// click on the page already shown is still logged, but makes no sound.
    /// </summary>
    public virtual void OnSearchTab(TabControl who, Button? sender, bool logAnalytics)
    {
        var tab = sender == null ? null : _checkBoxToTab.GetValueOrDefault(sender);
        if (tab != CurrentTab)
        {
            SearchList.PlayClick();
            UpdateSortView(tab);
        }
        CurrentView?.Tab = tab;
        if (logAnalytics)
            Analytics.LogEvent("Tab", "Click", new Dictionary<string, string?> { ["Id"] = tab?.Title });
    }

    /// <summary>Slides to another page.</summary>
    public virtual void OpenTab(SearchTab tab, bool moveLeft)
    {
        if (NextTab is not { } next)
            return;
        CurrentView?.IsEditable = false;
        _moveLeft = moveLeft;
        _shiftAnimation.StartAnimation(1, 0, AnimationCurve, AnimationTime);
        // Puts the next page outside before it is switched on, so it doesn't flash up where it
        // last stood. _moveLeft must be set by now, as it decides the side.
        Shift = 0;
        next.SetActive(true);
        next.Tab = tab;
        // Only ever switched on here: a view that slid out before was switched off by the OpenTab
        // that sent it away.
        if (tab.IsSearchable)
            next.IsEditable = true;
        PlaceList(next.List, next.IsEditable);
    }

    public virtual void ShowTab(bool show)
    {
        TabBar?.SetActive(show);
        CurrentView?.UpdateListInset(show);
    }

    public override void OnBackButtonPressed()
    {
        if (IsClosing)
            return;
        SearchList.PlayClick();
        // The results have a Parent too, but that is merely the page they cover, so from them the
        // panel closes, as it does from a root page.
        if (CurrentTab is { Parent: { } above } tab && tab != _searchProvider?.SearchResults)
            OpenTab(above, moveLeft: false);
        else
            Close();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _shiftAnimation.OnFinish = FinishShift;
        Shift = 0;
    }

    protected override void OnStart()
    {
        foreach (var view in new[] { CurrentView, NextTab })
        {
            if (view == null)
                continue;
            view.SetActive(view == CurrentView);
            view.SearchProvider = _searchProvider;
            view.OnSearchTextChanged += OnSearchTextChanged;
            view.OnBackButton += OnBackButtonPressed;
            // Both views begin with the first page, so OnSearchTab, called from CreateCheckBoxes,
            // finds no change if GetTab returns the same object again. That is why the orders are
            // brought up to date separately at the end.
            if (_searchProvider is { NumTabs: > 0 } provider)
                view.Tab = provider.GetTab(0);
        }
        SortView?.OnItemSelected += SortViewItemSelected;
        CreateCheckBoxes();
        if (_searchProvider != null && Resources.Load<Template>("Templates/" + _searchProvider.PanelShadowTemplatePath) is { } shadow)
            UIUtils.ColorizeRecursively(shadow.Create(SceneObject), Styles.Instance.ColorByKey);
        UpdateSortView(CurrentTab);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        SearchIndex.Instance.UpdateIndex(ItemsInAFrame);
        // At rest the same value is set again when the width has changed, which moves the waiting
        // page to the new edge.
        if (_shiftAnimation.Processing)
            Shift = _shiftAnimation.Update(Clock.Delta);
        else if (Size(true).X != _lastPanelWidth)
            Shift = _shift;
        if (TabBarSafeZoneControl is not { } zone || TabBar is not { } bar)
            return;
        bar.DesignSize = bar.DesignSize with { Y = zone.DesignSize.Y + zone.BorderMin.Y };
        CurrentView?.UpdateListInset(bar.SceneObject.Active);
    }

    protected override void WillOpen()
    {
        base.WillOpen();
        // Reopened at the size it was closed with, the panel keeps its scroll position. _prevSize
        // starts at zero, so the first opening scrolls to the start.
        if ((Size(true) - _prevSize).LengthSquared() < 1e-10f)
            return;
        ScrollToStart();
        _prevSize = Size(true);
    }

    protected override void DidOpen()
    {
        base.DidOpen();
        // After a move to the left the field stays off, as WillClose left it.
        if (!_moveLeft)
            CurrentView?.IsEditable = true;
    }

    protected override void WillClose()
    {
        base.WillClose();
        CurrentView?.IsEditable = false;
        _prevSize = Size(true);
    }

    protected override void OnDestroy()
    {
        foreach (var view in new[] { CurrentView, NextTab })
        {
            view?.OnSearchTextChanged -= OnSearchTextChanged;
            view?.OnBackButton -= OnBackButtonPressed;
        }
        SortView?.OnItemSelected -= SortViewItemSelected;
        base.OnDestroy();
    }

    /// <summary>
    /// The mode goes first because UpdateSortView reads it from the page to mark the button.
    /// </summary>
    private void SetSorting(SearchTab tab, int mode)
    {
        tab.CurrentSortingMode = mode;
        UpdateSortView(tab);
        tab.Reset();
    }

    private void FinishShift()
    {
        (CurrentView, NextTab) = (NextTab, CurrentView);
        // The names stay with the roles, not with the objects: whichever page is on show bears the
        // current one's name.
        if (CurrentView != null && NextTab != null)
            (CurrentView.SceneObject.Name, NextTab.SceneObject.Name) = (NextTab.SceneObject.Name, CurrentView.SceneObject.Name);
        NextTab?.SetActive(false);
        Shift = 0;
        // Last, because SetText works on CurrentView, which is the new page only after the swap.
        _whenThere?.Invoke();
    }

    /// <summary>Below the bar, and below the orders and the field in its room as far as they are shown.</summary>
    private void PlaceList(SearchList? list, bool hasField)
    {
        var below = NavClippingPanel?.DesignSize.Y ?? 0;
        ClippingPanel?.BorderMin = ClippingPanel.BorderMin with { Y = below };
        if (list == null)
            return;
        list.BorderMin = list.BorderMin with { Y = below };
        // With orders 40 high and a field of 50 the rows begin 90 further in, with the orders
        // hidden 50, and with neither 0.
        list.MinInset = (SortView is { SceneObject.Active: true } sort ? sort.DesignSize.Y : 0) + (hasField ? InListSearch?.DesignSize.Y ?? 0 : 0);
    }
}
