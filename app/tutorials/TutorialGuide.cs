using System.Globalization;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Says one step of a tutorial at a time, over the sky and over the screens to which it leads, and keeps clear of the buttons that it names.</summary>
/// <remarks>It comes when somebody goes from a tutorial to the sky, goes on with what is done there, and goes when all is done.</remarks>
public sealed class TutorialGuide : Control, IInnerBack
{
    // In points.
    private const float Margin = 8, Inside = 10, WidestCard = 520;

    private NavigationManager? _navigation;
    private Tutorial? _tutorial;
    private SkyObject? _chosenBefore;
    private int _step;

    // Whoever leaves its steps by Escape comes to the sky one screen after the other.
    private InstructionsState? _read;

    // To here somebody went on without doing anything: up to this step nothing leads back.
    private int _stepByHand;
    private int _timesBefore;
    private bool _wasDone;
    private float _measuredWidth;

    // From the template.
    public Control Card { get; set; } = null!;
    public InstructionsListItem Step { get; set; } = null!;
    public Button NextButton { get; set; } = null!;

    /// <summary>Whose buttons stay free.</summary>
    public MainScreenControlsRoot MainScreen { get; set; } = null!;

    public override void OnLayout()
    {
        base.OnLayout();
        if (_tutorial is not { } tutorial)
            return;
        var isDone = TutorialDeeds.IsAllDone(tutorial, _timesBefore);
        if (isDone && !_wasDone)
        {
            Hide();
            return;
        }

        _wasDone = isDone;
        Place();
    }

    public void Hide()
    {
        _tutorial = null;
        Card.SetActive(false);
    }

    public bool TryInnerBack()
    {
        if (_tutorial == null)
            return false;
        Hide();
        return true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Card.SetActive(false);
        NextButton.OnButtonClick = _ => ShowStep(_stepByHand = _step + 1);
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        navigation.OpenStarted += OnOpenStarted;
        navigation.BackFinished += OnBackFinished;
    }

    protected override void OnUpdate()
    {
        if (_tutorial is not { } tutorial)
            return;
        if (TutorialDeeds.Chosen != _chosenBefore)
            _chosenBefore = null;
        var step = _step;
        if (step + 1 < tutorial.InstructionsCount && TutorialDeeds.IsDone(tutorial.TutorialTag, step, _navigation!.OpenedStack[^1], MainScreen, _chosenBefore))
            step++;

        // What was taken back is to be done again: a dialog was cancelled, a screen left.
        while (step > _stepByHand && !IsStillDone(tutorial, step - 1))
            step--;
        if (step != _step)
            ShowStep(step);
    }

    protected override void OnDestroy()
    {
        if (_navigation.IsAlive())
        {
            _navigation!.OpenStarted -= OnOpenStarted;
            _navigation.BackFinished -= OnBackFinished;
        }

        base.OnDestroy();
    }

    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        _read = null;
        if (newState is InstructionsState)
            Hide();
    }

    /// <summary>Also below the screens that were opened from there.</summary>
    private bool IsStillDone(Tutorial tutorial, int step)
    {
        var stack = _navigation!.OpenedStack;
        for (var i = stack.Count - 1; i >= 0; i--)
            if (TutorialDeeds.IsDone(tutorial.TutorialTag, step, stack[i], MainScreen, _chosenBefore))
                return true;
        return false;
    }

    // Steps that this machine can't follow are only for reading.
    private void OnBackFinished(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        _read = oldState as InstructionsState ?? _read;
        if (!newState.IsMainScreen())
            return;
        _stepByHand = 0;
        if (_read is not { Tutorial: var tutorial, ExperienceProvider: var provider } || provider.IsTutorialRestricted(tutorial))
            return;
        (_tutorial, _timesBefore, _chosenBefore, _read) = (tutorial, tutorial.TimesDone, TutorialDeeds.Chosen, null);
        _wasDone = TutorialDeeds.IsAllDone(tutorial, _timesBefore);
        ShowStep(0);
        Card.SetActive(true);
    }

    private void ShowStep(int step)
    {
        (_step, _measuredWidth) = (step, 0);

        // Without the picture of the button: people would click that.
        Step.Init((step + 1).ToString(CultureInfo.CurrentCulture),
            Localization.Localize(_tutorial!.InstructionLocalizationTag(step), "experience"), picture: null);
        UIUtils.ChangeStyleRecursively(Step.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        NextButton.SetActive(step + 1 < _tutorial.InstructionsCount);
        Place();
    }

    /// <summary>
    /// On the sky it stands above the controls at the lower edge, or in the other half of a wide window; on other screens in the strip that they leave to the
    /// round button.
    /// </summary>
    private void Place()
    {
        var (isWide, isSky, isStrip) = (!Device.IsPortrait, _navigation!.OpenedStack.Count < 2, _navigation.TopPanel is { IsMinimized: true });
        var whole = Size(inPoints: true).X;
        var half = whole * (isWide ? InterfaceScript.LandscapeInterfacePartRatio : 1);
        var isAside = isWide && (isSky || isStrip);
        var round = !isAside && MainScreen.FloatingButton is { Alpha: > 0 } button ? button.DesignSize.X : 0;
        var width = Math.Min(WidestCard, half - (2 * Margin) - round);
        var left = isAside ? MainScreen.IsLeft ? whole - width - (2 * Margin) : 0
            : MainScreen.IsLeft ? round : isWide ? half : 0;
        var bar = MainScreen.MainButtonsBar;
        var bottom = isAside ? 0 : isStrip ? MinimizeScenario.TargetVisualHeight : isSky ? bar.BorderMin.Y + bar.DesignSize.Y : 0;
        Card.BorderMin = new(left + Margin, bottom + Margin);

        // A photo has its own buttons at the lower edge, and no tutorial leads there.
        Card.Alpha = _navigation.IsInterfaceShown && (isStrip || _navigation.OpenedStack[^1] is not PhotoViewState) ? 1 : 0;

        if (width == _measuredWidth)
            return;
        _measuredWidth = width;
        Card.DesignSize = new(width, Step.GetHeight(width) + Inside);
    }
}
