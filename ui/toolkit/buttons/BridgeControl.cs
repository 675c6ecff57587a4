using System.Numerics;

namespace Ostrel;

/// <summary>Takes touches where it stands and hands them to another control, which so answers on an area that it doesn't cover.</summary>
public class BridgeControl : Control
{
    public Control? destination { get; set; }

    public override bool ScrollMousePriority => destination?.ScrollMousePriority ?? base.ScrollMousePriority;
    public override float ClickLimit => destination?.ClickLimit ?? base.ClickLimit;

    public override void OnEnableImplOstrel() => destination?.OnEnableImplOstrel();
    public override void OnDisableImplOstrel() => destination?.OnDisableImplOstrel();
    public override void OnBegin(Vector2 pos) => destination?.OnBegin(pos);
    public override void OnEnd() => destination?.OnEnd();
    public override void OnClick(Vector2 pos) => destination?.OnClick(pos);
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => destination?.OnMove(pos, deltaPos);
    public override void OnMoveRight(Vector2 pos, Vector2 deltaPos) => destination?.OnMoveRight(pos, deltaPos);
    public override void OnMove2(Vector2[] pos, Vector2[] deltaPos) => destination?.OnMove2(pos, deltaPos);
    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => destination?.OnSlide(pos, deltaPos, deltaTime);
    public override void OnSlide2(Vector2[] pos, Vector2[] speed) => destination?.OnSlide2(pos, speed);
    public override void OnWheel(float wheel) => destination?.OnWheel(wheel);
    public override void OnLoseFocus() => destination?.OnLoseFocus();
}
