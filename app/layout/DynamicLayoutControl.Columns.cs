using static Ostrel.AnchorRule;

namespace Ostrel.NoctovaPro;

// Which control stands in which column, and where in it.
public sealed partial class DynamicLayoutControl
{
    private void Arrange()
    {
        HideOther();
        if (IsPortrait)
        {
            Put(VerticalControls, _verticalContainer);
        }
        else
        {
            Put(ContentHorizontalControls, IsNavigationLeft ? _rightHorizontalContainer : _leftHorizontalContainer);
            Put(NavigationHorizontalControls, IsNavigationLeft ? _leftHorizontalContainer : _rightHorizontalContainer);
            GiveToList();
        }

        SetActive(IsPortrait ? HorizontalForceDisabledControls : VerticalForceDisabledControls, true);
        SetActive(IsPortrait ? VerticalForceDisabledControls : HorizontalForceDisabledControls, false);
    }

    private void HideOther()
    {
        var (shown, hidden) = IsPortrait ? (VerticalControls, _horizontalControls) : (_horizontalControls, VerticalControls);
        foreach (var control in hidden)
            if (!shown.Contains(control))
                control.SceneObject.Active = false;
        if (IsPortrait)
            TakeFromList();
    }

    private void Put(List<Control> controls, Control container)
    {
        foreach (var control in controls)
        {
            control.SceneObject.SetParent(container.SceneObject);
            control.SceneObject.Active = true;
            CustomActivation.ForEach(action => action(control));
            if (SafeZone is { } safe && control.SceneObject.Get<IgnoreSafeZoneFlag>() != null)
                ReachToEdge(control, container, safe);
        }

        Stack(controls);
    }

    /// <summary>The list shows those in view, so that all are hidden at first.</summary>
    private void GiveToList()
    {
        if (_listControl == null)
            return;
        SetActive(NavigationHorizontalListControls, true);
        _listControl.Controls = NavigationHorizontalListControls;
        SetActive(NavigationHorizontalListControls, false);
    }

    private void TakeFromList()
    {
        if (_listControl == null)
            return;
        SetActive(NavigationHorizontalListControls, false);
        _listControl.Controls = [];
        for (var i = 0; i < _listLayers.Count; i++)
            NavigationHorizontalListControls[i].SceneObject.SetLayer(_listLayers[i]);
    }

    private void ReachToEdge(Control control, Control container, SafeZoneControl safe)
    {
        var isColumn = container.Anchor[0] == RATIO;
        var isLeft = container.Anchor[0] is MIN_SIDE or BOTH_SIDE || (isColumn && container == _leftHorizontalContainer);
        var isRight = container.Anchor[0] is MAX_SIDE or BOTH_SIDE || (isColumn && container == _rightHorizontalContainer);
        var isTall = container.Anchor[1] == BOTH_SIDE && !IsPortrait;
        control.BorderMin = new(isLeft ? -safe.BorderMin.X : 0, isTall ? -safe.BorderMin.Y : 0);
        control.BorderMax = new(isRight ? -safe.BorderMax.X : 0, isTall ? -safe.BorderMax.Y : 0);
    }

    /// <summary>One below the other, from the top. The last one may fill what is left.</summary>
    private void Stack(List<Control> controls)
    {
        if (UseCustomBorders)
        {
            for (var i = 0; i < controls.Count; i++)
                for (var k = 0; k < CustomBorders.Count; k++)
                    CustomBorders[k](controls[i]);
            return;
        }

        var offset = 0f;
        for (var i = 0; i < controls.Count; i++)
        {
            var control = controls[i];
            if (!control.SceneObject.Active || !(control.Anchor[1] == MAX_SIDE || (control.Anchor[1] == BOTH_SIDE && i == controls.Count - 1)))
                continue;
            control.BorderMax = control.BorderMax with { Y = offset };
            offset += control.DesignSize.Y;
        }
    }

    /// <summary>The line between the columns stands at its share of the whole width, insets included, on a whole pixel.</summary>
    private void ShareWidth()
    {
        var zone = SafeZone;
        var width = zone?.Size(true).X ?? Size(true).X;
        if (width <= 0)
            return;
        var (before, after) = (zone?.BorderMin.X ?? 0, zone?.BorderMax.X ?? 0);
        var share = IsNavigationLeft ? 1 - HorizontalRatio : HorizontalRatio;
        var left = WholePixel((share * (width + before + after)) - before) / width * Percent;
        _leftHorizontalContainer.DesignSize = new(left, 0);
        _rightHorizontalContainer.DesignSize = new(Percent - left, 0);
        _rightHorizontalContainer.BorderMin = new(left, 0);
    }
}
