using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The round button over the sky and over the screens. What it does follows its face, and its owner does it.</summary>
public class FloatingButton : Button
{
    private FLBState? _next;
    private SimpleWaitWheel? _wheel;

    /// <summary>A new face has come to rest.</summary>
    public event SpriteAnimationFinishedDelegate? StateChanged;

    /// <summary>Children of the button, all inactive at first.</summary>
    public Dictionary<FLBState, FLBStateController> FlbStateControllers { get; } = [];
    public FLBState CurrentState { get; set; } = FLBState.Compass;
    public FLBActiveState FLBActiveState { get; set; }

    /// <summary>A wheel turns in place of the face: what the last click asked for takes its time.</summary>
    public bool IsWaiting
    {
        get => _wheel is { SceneObject.Active: true };
        set
        {
            if (value == IsWaiting)
                return;
            if ((_wheel ??= TemplateParts.Create<SimpleWaitWheel>("Templates/Interface/WaitWheel", SceneObject)) is not { } wheel)
                return;
            wheel.ColorizeByTag(Styles.Instance.ColorByKey);
            wheel.SetActive(value);
            foreach (var (_, face) in FlbStateControllers)
                face.Alpha = value ? 0 : 1;
        }
    }

    public void SetState(FLBState state)
    {
        if (!FlbStateControllers.TryGetValue(state, out var coming) || !FlbStateControllers.TryGetValue(CurrentState, out var leaving))
            return;

        // A third face, asked for while the first one leaves, takes the place of the second.
        var isChanging = _next != null;
        _next = state;
        if (isChanging)
            return;
        if (state == CurrentState)
        {
            _next = null;
            coming.SetActive(true);
            coming.Show(() => StateChanged?.Invoke());
            return;
        }

        leaving.Hide(() =>
        {
            leaving.SetActive(false);
            CurrentState = _next ?? state;
            _next = null;
            var shown = FlbStateControllers[CurrentState];
            shown.SetActive(true);
            shown.Show(() => StateChanged?.Invoke());
        });
    }

    /// <summary>At once, as for a button that isn't seen.</summary>
    public void SetStateImmediately(FLBState state)
    {
        if (!FlbStateControllers.TryGetValue(state, out var coming))
            return;
        foreach (var (_, face) in FlbStateControllers)
            face.SetActive(face == coming);
        (CurrentState, _next) = (state, null);
        coming.ShowByDefault(true);
    }

    public override void OnClick(Vector2 pos)
    {
        if (FlbStateControllers.TryGetValue(CurrentState, out var face) && face.IsClickable)
            OnButtonClick?.Invoke(this);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (FlbStateControllers.Count == 0)
            Log.Error("No controllers for FLB!");
        else
            SetStateImmediately(CurrentState);
    }
}
