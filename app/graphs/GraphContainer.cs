using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A graph of objects against time, with its legend.</summary>
public class GraphContainer : Control
{
    private ITimeProvider? _timeProvider;

    // From the template.
    public GraphFactory GraphFactory { get; set; } = null!;
    public GraphControl Graph { get; set; } = null!;
    public LegendControl? Legend { get; set; }

    /// <summary>Comes in front of the graph while it doesn't follow.</summary>
    public Control? Background { get; set; }
    public SpriteText? WarningText { get; set; }
    public SpriteText? OutsideBordersText { get; set; }

    /// <summary>Seconds.</summary>
    public float BackgroundAnimationTime { get; set; } = 0.2f;

    /// <summary>Set before <see cref="Init(SkyObject)"/>.</summary>
    public TimeMachine? TimeMachine { get; set; }

    /// <summary>Its moment is the graph's middle; that of the time machine unless another is set before <see cref="Init(SkyObject)"/>.</summary>
    public ITimeProvider? TimeProvider
    {
        get => _timeProvider ??= TimeMachine?.TimeProvider;
        set => _timeProvider = value;
    }

    /// <summary>Set before <see cref="Init(SkyObject)"/>.</summary>
    public JdLongPressedHandler? JdLongPressed { get; set; }

    public void Init(SkyObject? obj)
    {
        if (obj != null)
            Init([obj], new ObjectEventsTimeItemInfoProvider(obj, ServiceInitializer.Instance<ISkyCore>()?.Navigator));
    }

    /// <summary>The curves are those of the observer's place, and so are the marked hours of what each place sees at its own time.</summary>
    public void Init(IEventInfoProvider eventInfoProvider)
    {
        if (eventInfoProvider.RelatedObjects is not { } objects || eventInfoProvider.CurrentEvent is not { } shown)
            return;
        var hours = shown.Type.DependsOnPlace() && eventInfoProvider.LocalTime is { } here ? here : eventInfoProvider.GlobalTime;
        Init([.. objects], new EventTimeItemInfoProvider(hours.Low, hours.High, eventInfoProvider.IsDayOnly));
    }

    /// <summary>Shows the graph of this kind, once objects are set.</summary>
    public void ChangeMode(GraphProviderType providerType)
    {
        if (GraphFactory.GetGraphProvider(providerType) is not { } provider)
            return;
        if (TimeMachine is { } machine)
            Graph.IsUpdating = () => machine.IsSpinnerInsideBorders && Math.Abs(machine.JdSpeed) < provider.HorizontalGridUpdatingSpeed;
        Graph.Init(provider);
    }

    /// <summary>Points of graph and legend at this width.</summary>
    public float Height(float parentWidth)
    {
        var height = Graph.DesignSize.Y + (Legend?.Height(parentWidth) ?? 0);
        DesignSize = DesignSize with { Y = height };
        return height;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (TimeMachine is not { } machine)
            return;
        var isInside = machine.IsSpinnerInsideBorders;
        Show(WarningText, isInside && !Graph.IsUpdating());
        Show(OutsideBordersText, !isInside);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        WarningText?.Text = "%%ALTGRAPH_FAST_MOVEMENT%%";
        OutsideBordersText?.Text = "%%NO_DATA_FOR_THE_SELECTED_TIME%%";
        Background?.Alpha = 0;
        Show(WarningText, false);
        Show(OutsideBordersText, false);
        ServiceInitializer.Instance<NavigationManager>()?.MinimizationStarted += OnMinimizationStarted;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Background is not { } ground)
            return;
        var alpha = ground.Alpha;
        MathEx.GoTo(ref alpha, Graph.IsUpdating() ? 0 : 1, Clock.Delta / BackgroundAnimationTime);
        ground.Alpha = alpha;
    }

    protected override void OnDestroy()
    {
        ServiceInitializer.Instance<NavigationManager>()?.MinimizationStarted -= OnMinimizationStarted;
        base.OnDestroy();
    }

    private void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) => Graph.StopSlide();

    private static void Show(Control? control, bool isShown)
    {
        if (control != null && control.SceneObject.Active != isShown)
            control.SceneObject.Active = isShown;
    }

    private void Init(SkyObject[] objects, IEventTimeItemInfoProvider marks)
    {
        if (TimeProvider is not { } time)
            return;
        GraphFactory.InitGraphProviders(objects, time, marks, JdLongPressed);
        Legend?.Init(objects);
    }
}
