using System.Numerics;

namespace Ostrel.Tests;

/// <summary>Writes down what it is told; several may share a list.</summary>
internal sealed class Recorder : Control
{
    public List<string> Told { get; set; } = [];
    public bool Scrolls { get; set; }
    public bool TakesVertical { get; set; }
    public bool TakesHorizontal { get; set; }
    public Action? Clicked { get; set; }
    public Vector2 Moved { get; private set; }
    public float Wheel { get; private set; }
    public int TwoFingerMoves { get; private set; }

    public override bool IsScrollable => Scrolls;
    public override bool HasVerticalRespond => TakesVertical;
    public override bool HasHorizontalRespond => TakesHorizontal;

    public override void OnBegin(Vector2 pos) => Tell("begin");
    public override void OnEnd() => Tell("end");

    public override void OnClick(Vector2 pos)
    {
        Tell("click");
        Clicked?.Invoke();
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => Tell("slide");
    public override void OnGetFocus() => Tell("focus");
    public override void OnLoseFocus() => Tell("blur");
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Moved += deltaPos;
    public override void OnMove2(Vector2[] pos, Vector2[] deltaPos) => TwoFingerMoves++;
    public override void OnWheel(float wheel) => Wheel += wheel;

    private void Tell(string what) => Told.Add($"{SceneObject.Name} {what}");
}
