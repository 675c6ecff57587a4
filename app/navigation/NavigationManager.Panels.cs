namespace Ostrel.NoctovaPro;

// Panels are kept when they close, and serve the next state of their class.
public sealed partial class NavigationManager
{
    private const string Templates = "Templates/Panels/";

    // Each holds its pictures and texts. There are fifty kinds of panels, and who looks round for an hour opens most of them.
    private const int MostHidden = 2;

    // Seconds since the last one was hidden. Whoever comes back later finds a new one.
    private const double Patience = 30;

    private readonly Dictionary<Type, Template> _panelTemplates = [];

    // Hidden panels, oldest first.
    private readonly List<INavigationPanel> _panelPool = [];
    private double _lastHidden;

    /// <summary>For panels whose template isn't registered under "Templates/Panels/" and the name of their class.</summary>
    public void SetPanelTemplate<T>(Template template) where T : INavigationPanel => _panelTemplates[typeof(T)] = template;

    /// <summary>Makes a panel where nobody sees it, and ends it: the first that is opened then finds all code, shaders and letters ready.</summary>
    /// <remarks>Once the user has opened one there is nothing left to rehearse, and a second one would take the answers of shared services.</remarks>
    /// <returns>A frame may pass between its steps.</returns>
    /// <param name="fill">What would come to it later comes now.</param>
    public IEnumerable<object?> RehearsePanel<T>(BasePanelState<T> state, Action<T>? fill = null) where T : INavigationPanel
    {
        if (AnimationController is not { } player || IsKnown() || CreatePanel(typeof(T)) is not T panel)
            yield break;
        yield return null;
        foreach (var step in (IEnumerable<Action>)
        [
            () => panel.SetState(state, static () => { }), () => Show(() => fill?.Invoke(panel)),
            () => Show(() => panel.RootControl.Layout(panel.RootControl.Parent)), () => Show(() => player.PanelCamera.Capture(panel.RootControl)?.Return()),
        ])
        {
            if (IsKnown())
                break;
            step();
            yield return null;
        }

        Destroy(panel);

        bool IsKnown() => IsOpen(typeof(T)) || _panelPool.Exists(static known => known is T);

        void Show(Action step)
        {
            panel.RootControl.SetActive(true);
            step();
            panel.RootControl.SetActive(false);
        }
    }

    /// <summary>Destroys the hidden panels of exactly this class.</summary>
    public void DestroyPanel(Type panelType)
    {
        for (var i = _panelPool.Count - 1; i >= 0; i--)
        {
            if (_panelPool[i].GetType() != panelType)
                continue;
            Destroy(_panelPool[i]);
            _panelPool.RemoveAt(i);
        }
    }

    /// <summary>What the panel on top depends on has changed: it shows its state anew, at the place where the user was in it.</summary>
    public void RenewTopPanel(Action? completion = null)
    {
        if (TopPanel is not { } panel)
            return;
        var state = TopState;
        _scrollPlaces.Keep(panel, state);
        SetPanelState(panel, state, () =>
        {
            _scrollPlaces.Restore(panel, state, PatienceSeconds);
            completion?.Invoke();
        });
    }

    private void Destroy(INavigationPanel panel)
    {
        _states.Remove(panel);
        if (!panel.RootControl.IsAlive())
            return;
        SceneObject.FindAny<BaseInterface>()?.ForgetScreen(panel.RootControl);
        panel.RootControl.SceneObject.Destroy();
    }

    private void ClearPanelPool(bool force)
    {
        if (IsTransitInProgress && !force)
            return;
        _panelPool.ForEach(Destroy);
        _panelPool.Clear();
    }

    /// <summary>Those to which no way leads back. One in a frame: some have thousands of parts.</summary>
    private void LetHiddenPanelsGo()
    {
        if (_panelPool.Count == 0 || IsTransitInProgress || Clock.Real - _lastHidden < Patience)
            return;
        foreach (var panel in _panelPool)
        {
            if (IsOpen(panel.GetType()))
                continue;
            Destroy(panel);
            _panelPool.Remove(panel);
            return;
        }
    }

    private bool IsOpen(Type panelType)
    {
        foreach (var state in _openedStack)
        {
            if (state.PanelType == panelType)
                return true;
        }

        return false;
    }

    /// <summary>False when the state's panel can't be made. For the main screen there is none, and none is needed.</summary>
    private bool GetNonTopPanel(IPanelState state, out INavigationPanel? panel)
    {
        panel = state.IsMainScreen() ? MainScreen : GetCachedOrCreatePanel(state.PanelType!);
        return panel != null || state.IsMainScreen();
    }

    private INavigationPanel? GetCachedOrCreatePanel(Type type)
    {
        // A panel may have gone with the scene in which it stood.
        _panelPool.RemoveAll(panel => !panel.RootControl.IsAlive());
        var index = _panelPool.FindIndex(panel => panel.GetType() == type);
        if (index < 0)
            return CreatePanel(type);
        var found = _panelPool[index];
        _panelPool.RemoveAt(index);
        return found;
    }

    private INavigationPanel? CreatePanel(Type type)
    {
        if ((_panelTemplates.GetValueOrDefault(type) ?? Resources.Load<Template>(Templates + type.Name)) is not { } template)
        {
            Log.Error($"There is no template for the panel {type.Name}");
            return null;
        }

        SceneObject? made = null;
        try
        {
            made = template.Create(PanelsParent);
            if (made.Get<INavigationPanel>() is { } panel)
            {
                UIUtils.ChangeStyleRecursively(panel.RootControl.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
                panel.RootControl.SetActive(false);
                return panel;
            }

            Log.Error($"The template {template.Name} has no panel");
        }
        catch (Exception e)
        {
            Report($"The panel {type.Name} can't be made", e);
        }

        made?.Destroy();
        return null;
    }
}
