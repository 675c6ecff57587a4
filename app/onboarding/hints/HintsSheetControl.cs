using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Hints;

/// <summary>Explains the main screen with its own controls, each with a sentence below it. The time machine works, the others are only looked at.</summary>
public sealed class HintsSheetControl : Control
{
    private const string Table = "main";
    private const float RoomyText = 40;

    // Two lines of the smallest letters.
    private const float CompactText = 36;

    // In points, above and below each sentence.
    private static readonly (float Above, float Below)[] _roomy = [(10, 10), (10, 10), (2, 10), (10, 10)];
    private static readonly (float Above, float Below)[] _compact = [(12, 6), (6, 8), (8, 12), (4, 16)];

    // Those that it has on every computer.
    private static readonly FLBState[] _faces = [FLBState.Sky, FLBState.Keyboard, FLBState.ViewInSky, FLBState.Share];

    private Routine? _cycle;
    private bool? _isCompact;
    private float _adjustedWidth;
    private float _adjustedSize;

    // From the template: each sample, what holds it, and its sentence.
    public ContentFitter TimeMachineFitter { get; set; } = null!;
    public TimeMachine TimeMachine { get; set; } = null!;
    public TextBlock TimeMachineHint { get; set; } = null!;
    public ContentFitter ObjectCellFitter { get; set; } = null!;
    public ObjectCell ObjectCell { get; set; } = null!;
    public TextBlock ObjectCellHint { get; set; } = null!;
    public ContentFitter FloatingButtonFitter { get; set; } = null!;
    public FloatingButton FloatingButton { get; set; } = null!;
    public TextBlock FloatingButtonHint { get; set; } = null!;
    public ContentFitter MainButtonsBarFitter { get; set; } = null!;
    public MainButtonsBar MainButtonsBar { get; set; } = null!;
    public TextBlock MainButtonsBarHint { get; set; } = null!;

    /// <summary>Seconds that the round button shows each of its faces.</summary>
    public float FlbDelayTime { get; set; } = 5;

    private TextBlock[] Hints => field ??= [TimeMachineHint, ObjectCellHint, FloatingButtonHint, MainButtonsBarHint];

    /// <summary>The height in points that it needs, borders included, to stand as it should.</summary>
    public float FullDesignSize
    {
        get
        {
            var height = BorderMin.Y + BorderMax.Y
                + TimeMachine.DesignSize.Y + ObjectCell.DesignSize.Y + FloatingButton.DesignSize.Y + MainButtonsBar.DesignSize.Y;
            foreach (var (above, below) in _roomy)
                height += above + RoomyText + below;
            return height;
        }
    }

    /// <summary>Where the window is low, the sentences get less room.</summary>
    public void ChangeLayout(bool isCompact)
    {
        if (_isCompact == isCompact)
            return;
        (_isCompact, _adjustedWidth) = (isCompact, 0);
        ContentFitter[] fitters = [TimeMachineFitter, ObjectCellFitter, FloatingButtonFitter, MainButtonsBarFitter];
        var (borders, height) = (isCompact ? _compact : _roomy, isCompact ? CompactText : RoomyText);
        for (var i = 0; i < fitters.Length; i++)
        {
            var (above, below) = borders[i];
            Hints[i].ChangeLayout(above, below, height);
            fitters[i].Border = new(0, above + height + below);
        }
    }

    public override void OnLayout()
    {
        base.OnLayout();

        // Whoever restyles the interface gives all texts their usual size again.
        var width = Size(inPoints: true).X;
        if (width == _adjustedWidth && Hints[0].Caption.BaseCharacterSize == _adjustedSize)
            return;
        AdjustTextBlocks(width);
        (_adjustedWidth, _adjustedSize) = (width, Hints[0].Caption.BaseCharacterSize);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShowTimeMachine();
        ShowMoon();
        PassByWithKeys();
        FloatingButton.StateChanged += ShowNextFace;
        (TimeMachineHint.Text, ObjectCellHint.Text) = (Localization.Localize("HINTS_TIMEPANEL", Table), Localization.Localize("HINTS_TARGET", Table));
        (FloatingButtonHint.Text, MainButtonsBarHint.Text) = (Localization.Localize("HINTS_FAB", Table), Localization.Localize("HINTS_NAVIGATION", Table));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!_faces.Contains(FloatingButton.CurrentState))
            FloatingButton.SetStateImmediately(NextFace(FloatingButton.CurrentState));
        ShowNextFace();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Stop(_cycle);
    }

    protected override void OnDestroy()
    {
        FloatingButton.StateChanged -= ShowNextFace;
        base.OnDestroy();
    }

    /// <summary>The one after it, and after the last the first.</summary>
    private static FLBState NextFace(FLBState face) => _faces[(Array.IndexOf(_faces, face) + 1) % _faces.Length];

    private void ShowTimeMachine()
    {
        if (ServiceInitializer.Instance<ISkyCore>()?.TimeProvider is { } clock)
            TimeMachine.TimeProvider = clock;
    }

    private void ShowMoon()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } core || ServiceInitializer.Instance<IObjects>() is not { Moon: { } moon } objects
            || ServiceInitializer.Instance<ISkyObjectsInfoProvider>() is not { } facts)
            return;
        var moments = core.SkyParamsProvider();
        ObjectCell.Init(moon, core.Navigator, moments.Current, moments.Now, objects, facts, null, null);
    }

    /// <summary>Nobody listens to these buttons here: whoever goes through the page by keyboard would stop at each for nothing.</summary>
    private void PassByWithKeys()
    {
        var buttons = new List<Button>();
        foreach (var sample in (Control[])[TimeMachine.UpBell, ObjectCell, FloatingButton, MainButtonsBar])
        {
            sample.SceneObject.All(buttons);
            buttons.ForEach(button => button.IsForPointer = true);
        }

        // Times are links, which get their buttons with each layout.
        ObjectCell.TextsControl?.DatePhraseText.SceneObject.Get<HrefAnalyzer>()?.HrefButtonTemplate = null;
    }

    private void ShowNextFace()
    {
        Stop(_cycle);
        _cycle = Run(Steps());

        IEnumerator Steps()
        {
            yield return Wait.Seconds(FlbDelayTime);
            FloatingButton.SetState(NextFace(FloatingButton.CurrentState));
        }
    }

    /// <summary>The smallest letters that one of the sentences needs are those of all.</summary>
    private void AdjustTextBlocks(float width)
    {
        var smallest = float.PositiveInfinity;
        foreach (var hint in Hints)
        {
            hint.CharacterSize = Styles.Instance.FontSizeByKey(hint.Caption.CharacterSizeTag);
            hint.Fit(width);
            smallest = Math.Min(smallest, hint.CharacterSize);
        }

        foreach (var hint in Hints)
            hint.CharacterSize = smallest;
    }
}
