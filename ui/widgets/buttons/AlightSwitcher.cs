/*
 * Calls SetPressed(On) after the base handling of creation, touch, lost focus and SetOn, so that
 * the look follows the state and not the finger; running last, it overrides what the base call has
 * left.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>A switch whose track looks pressed as long as it is on.</summary>
public class AlightSwitcher : Switcher
{
    public override void OnBegin(Vector2 pos)
    {
        base.OnBegin(pos);
        SetPressed(On);
    }

    public override void OnEnd()
    {
        base.OnEnd();
        SetPressed(On);
    }

    public override void OnLoseFocus()
    {
        base.OnLoseFocus();
        SetPressed(On);
    }

    public override void SetOn(bool val, bool animated)
    {
        base.SetOn(val, animated);
        SetPressed(On);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SetPressed(On);
    }
}
