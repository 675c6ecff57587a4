using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A tab of an info card: a list of controls that exist already. However much changes in a frame, it is built anew once.</summary>
public abstract class InfoCardTab : ListControl
{
    private const float SameSize = 1e-10f;

    private Vector2 _prevSize;
    private bool _scrollToBegin;

    /// <summary>Its items are too long to end at their edges.</summary>
    protected InfoCardTab() => discreteMagnet = false;

    /// <summary>The list is built anew at the next layout.</summary>
    protected bool _resetContent { get; set; }

    /// <summary>In a wider column it stands in the middle.</summary>
    public override void Layout(Control? parent)
    {
        CardRow.Centre(this, parent);
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        maxInset = InterfaceScript.ListInset;
        if (_resetContent || (size - _prevSize).LengthSquared() >= SameSize)
        {
            (_resetContent, _prevSize) = (false, size);
            Reset();
        }

        if (_scrollToBegin)
        {
            _scrollToBegin = false;
            ScrollToPos(0, false, false);
        }

        base.OnLayout();
    }

    /// <summary>What leaves the view is only switched off.</summary>
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public virtual void Reset() => ResetContent();

    /// <summary>At the next layout.</summary>
    public bool ScrollToBegin() => _scrollToBegin = true;

    /// <summary>What the template holds is shown as an item, or not at all.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        foreach (var child in SceneObject.Children)
            if (child.Get<Control>() is { } control and not ClippingPanel && !visibleItems.ContainsValue(control))
                child.Active = false;
    }
}
