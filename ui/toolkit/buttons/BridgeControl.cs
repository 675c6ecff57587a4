/*
 * Forwards the overridden callbacks to Destination with their arguments unchanged, so positions
 * aren't converted to its area. With no Destination the calls are dropped, and the two properties
 * fall back to the base values.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>Takes touches where it stands and hands them to another control, which so answers on an area that it doesn't cover.</summary>
public class BridgeControl : Control
{
    /// <summary>
    /// Read at each call, so it may change at any time. It mustn't lead back to this bridge, or the
    /// calls would recurse without end.
    /// </summary>
    public Control? Destination { get; set; }

    public override bool ScrollMousePriority => Destination?.ScrollMousePriority ?? base.ScrollMousePriority;
    public override float ClickLimit => Destination?.ClickLimit ?? base.ClickLimit;

    /// <summary>
    /// Base isn't called: enabling the bridge runs the destination's hook in place of its own.
    /// </summary>
    public override void OnEnableImplOstrel() => Destination?.OnEnableImplOstrel();
    public override void OnDisableImplOstrel() => Destination?.OnDisableImplOstrel();
    public override void OnBegin(Vector2 pos) => Destination?.OnBegin(pos);
    public override void OnEnd() => Destination?.OnEnd();
    public override void OnClick(Vector2 pos) => Destination?.OnClick(pos);
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Destination?.OnMove(pos, deltaPos);
    public override void OnMoveRight(Vector2 pos, Vector2 deltaPos) => Destination?.OnMoveRight(pos, deltaPos);
    public override void OnMove2(Vector2[] pos, Vector2[] deltaPos) => Destination?.OnMove2(pos, deltaPos);
    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => Destination?.OnSlide(pos, deltaPos, deltaTime);
    public override void OnSlide2(Vector2[] pos, Vector2[] speed) => Destination?.OnSlide2(pos, speed);
    public override void OnWheel(float wheel) => Destination?.OnWheel(wheel);
    public override void OnLoseFocus() => Destination?.OnLoseFocus();
}
