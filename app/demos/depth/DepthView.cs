/*
 * Holds one DepthSample of each kind with a row of choices for it, and passes input on to the one
 * being shown. OnStart registers the catalogue that the deep-sky samples require, adds the kinds
 * and ends with ShowKind(0), which sets Sample; dragging, the wheel and Choices rely on that. A
 * press in the row of kinds goes through ShowKind, which activates one sample with its row and
 * then shows its first choice; a press in a row of choices goes straight to Show.
 */
using System.Numerics;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Lets one choose what is shown, turn it by dragging and come nearer with the wheel.</summary>
internal sealed class DepthView : Control
{
    private const float Margin = 8, CaptionHeight = 44, WheelStep = 1.15f;

    private readonly List<(DepthSample Sample, ChoiceRow Row)> _samples = [];
    private ChoiceRow _kinds = null!;
    private SpriteText _caption = null!;

    public DepthSample Sample { get; private set; } = null!;
    public ChoiceRow Kinds => _kinds;
    /// <summary>
    /// Found by the current sample; until ShowKind has set one, nothing matches and the default
    /// tuple gives a null row.
    /// </summary>
    public ChoiceRow Choices => _samples.Find(it => it.Sample == Sample).Row;

    public override bool IsScrollable => true;

    /// <summary>
    /// A drag as long as the shorter side of the window makes half a turn.
    /// </summary>
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Sample.Turn(deltaPos * (MathF.PI / Math.Min(SkyScreen.Width, SkyScreen.Height)));
    /// <summary>
    /// As a power, opposite steps undo each other: 2 gives about 1.32 and -2 about 0.76.
    /// </summary>
    public override void OnWheel(float wheel) => Sample.Zoom(MathF.Pow(WheelStep, wheel));

    public override void OnLayout()
    {
        _kinds.DesignSize = new(0, _kinds.Height);
        foreach (var (_, row) in _samples)
            (row.DesignSize, row.BorderMax) = (new(0, row.Height), new(0, _kinds.Height + (2 * Margin)));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _kinds = AddRow("kinds");
        _caption = SceneObject.AddText("caption", "", "TextColor", "TitleSize", text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.HorizontalAlignment) =
                ([BOTH_SIDE, MIN_SIDE], new(0, CaptionHeight), new(Margin, Margin), HorizontalAlignment.Center));
    }

    protected override void OnStart()
    {
        // Only here is a catalogue of these models asked for: in the program the pictures lie as they should without one.
        ServiceInitializer.RegisterInstance<Sky.IDSOInfoProvider>(new OlderModels());
        Add<GalaxySample>("Galaxies", 56);
        Add<ClusterSample>("Clusters", 56);
        Add<NebulaSample>("Nebulae", 88);
        Add<SeasonSample>("Season", 88);
        Add<GlassSample>("Glass", 88);
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        ShowKind(0);
    }

    private void Add<T>(string title, float buttonWidth) where T : DepthSample, new()
    {
        var index = _samples.Count;
        // Inactive until its kind is chosen, yet its Names are read just below, so a sample must
        // be able to list them before it is first shown.
        var sample = new SceneObject(title) { Active = false }.Add<T>();
        var row = AddRow(title);
        (row.ButtonWidth, row.SceneObject.Active) = (buttonWidth, false);
        for (var i = 0; i < sample.Names.Count; i++)
        {
            // A copy for each pass, since the lambdas would otherwise share i and all ask for
            // Names.Count.
            var choice = i;
            row.Add(sample.Names[i], () => Show(choice));
        }
        _samples.Add((sample, row));
        _kinds.Add(title, () => ShowKind(index));
    }

    private void ShowKind(int index)
    {
        _kinds.Choose(index);
        for (var i = 0; i < _samples.Count; i++)
            _samples[i].Sample.SceneObject.Active = _samples[i].Row.SceneObject.Active = i == index;
        Sample = _samples[index].Sample;
        Show(0);
    }

    private void Show(int choice)
    {
        Choices.Choose(choice);
        _caption.Text = Sample.Show(choice);
    }

    private ChoiceRow AddRow(string name) =>
        SceneObject.AddFilling<ChoiceRow>(name, row => (row.Anchor, row.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, Margin)));
}
