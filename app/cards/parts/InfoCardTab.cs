using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>A tab of an info card: a list of controls that exist already. However much changes in a frame, it is built anew once.</summary>
public abstract class InfoCardTab : ListControl
{
    private const float SameSize = 1e-10f;

    // What comes later finds somebody reading.
    private const double SecondsToOpen = 1;

    private Vector2 _prevSize;
    private bool _scrollToBegin;
    private double _openUntil;

    // Where the text stays that is being read, though the list may be too short for it.
    private double _heldPosition;

    /// <summary>Its items are too long to end at their edges.</summary>
    protected InfoCardTab() => DiscreteMagnet = false;

    /// <summary>The list is built anew at the next layout.</summary>
    protected bool NeedsReset { get; set; }

    /// <summary>In a wider column it stands in the middle.</summary>
    public override void Layout(Control? parent)
    {
        CardRow.Centre(this, parent);
        base.Layout(parent);
    }

    public override void OnLayout()
    {
        if (TargetPosition < _heldPosition - 1)
            _heldPosition = 0;
        MaxInset = InsetFor(_heldPosition);
        if ((PixelSize - _prevSize).LengthSquared() >= SameSize || (NeedsReset && _scrollToBegin))
            Reset();
        else if (NeedsReset)
            ResetAroundReader();
        (NeedsReset, _prevSize) = (false, PixelSize);

        if (_scrollToBegin)
        {
            (_scrollToBegin, _heldPosition, _openUntil) = (false, 0, Clock.Real + SecondsToOpen);
            ScrollToPos(0, false, false);
        }

        base.OnLayout();
    }

    /// <summary>What leaves the view is only switched off.</summary>
    public override bool WillItemDestroy(Control ctrl, int section, int index) => false;

    public virtual void Reset() => ResetContent();

    /// <summary>At the next layout.</summary>
    public bool ScrollToBegin() => _scrollToBegin = true;

    /// <summary>A picture that comes late has its place above the text that is being read: it doesn't push that down.</summary>
    private void ResetAroundReader()
    {
        var row = Clock.Real < _openUntil ? TopRow : ReadRow;
        Reset();
        CalculateOffsets();
        var position = row == default || !Has((row.Section, row.Index))
            ? ScrollPosition : ItemOffsets[row.Section][row.Index] + (row.Share * ItemSpaces[row.Section][row.Index]);
        if (Math.Abs(position - ScrollPosition) < 1)
        {
            // Nothing has grown above it: a glide goes on.
            SimpleResetContent();
            return;
        }

        _heldPosition = position;
        MaxInset = InsetFor(_heldPosition);
        ScrollToPos(_heldPosition, animated: false, discrete: false);
    }

    /// <summary>Room below the last item, so that the list can stand at a position.</summary>
    private float InsetFor(double position) =>
        Math.Max(InterfaceScript.ListInset, position > 0 ? (float)(position - TotalSpace) + (PixelSize.Y / PixelScale) - MinInset : 0);

    /// <summary>What the template holds is shown as an item, or not at all.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        foreach (var child in SceneObject.Children)
            if (child.Get<Control>() is { } control and not Ostrel.ClippingPanel && !VisibleItems.Values.Contains(control))
                child.Active = false;
    }
}
