using System.Globalization;

namespace Ostrel;

/// <summary>A drum with texts on it that the user turns by a drag, a flick, a tap or the wheel. It comes to rest on a whole item.</summary>
/// <remarks>Angles are in degrees; item i stands in the middle when the drum is turned by i times the step.</remarks>
public partial class TextDrum : Colored
{
    public delegate string GetStringDelegate(int index);
    public delegate void OnIndexChangedDelegate(int index, int prevIndex);

    private int _cachedIndex;

    /// <summary>Comes whenever the drum has come to rest, also on the item that it had left.</summary>
    public OnIndexChangedDelegate? OnIndexChanged { get; set; }
    public GetStringDelegate GetString { get; set; } = index => index.ToString(CultureInfo.InvariantCulture);

    public int MinIndex { get; set; } = int.MinValue;
    public int MaxIndex { get; set; } = int.MaxValue;

    /// <summary>For a drum with thousands of items: the user who turns it on and on gets ever further.</summary>
    public bool GathersSpeed { get; set; }

    /// <summary>Height of an item in the middle, in points.</summary>
    public float ItemHeight { get; set; }

    /// <summary>In points; half the control's height if none is given.</summary>
    public float DrumRadius { get; set; }

    /// <summary>Items round the whole drum.</summary>
    public int ItemCount { get; private set; } = 1;

    /// <summary>The user's hand has turned it last, and no other drum.</summary>
    public bool IsUsers { get; private set; }

    /// <summary>Setting it turns the drum at once and tells nobody.</summary>
    public int CurrentIndex
    {
        get => (int)Math.Floor((_scrollPosition / Step) + 0.5);
        set
        {
            _cachedIndex = ClampInd(value);
            Halt(_cachedIndex * Step);
        }
    }

    public bool IsMoving { get; private set; }
    public bool IsScrolling => SceneObject.Active && _scrollSpeed != 0;

    private double Step => 360.0 / ItemCount;

    public int ClampInd(int index) => Math.Max(MinIndex, Math.Min(MaxIndex, index));

    public void ScrollToIndex(int index)
    {
        IsUsers = false;
        StartAnimation(ClampInd(index) * Step);
    }

    /// <summary>Turns on to the nearest item.</summary>
    public void StopScrolling()
    {
        _scrollSpeed = 0;
        StartAnimation(TargetPos);
    }

    /// <summary>Stands where it is.</summary>
    public void Stop() => Halt(_scrollPosition);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (DrumRadius == 0)
            DrumRadius = DesignSize.Y / 2;
        ItemCount = Math.Max(1, (int)((MathF.Tau * DrumRadius / ItemHeight) + 0.5f));
        CurrentIndex = _cachedIndex;
        MouseControl = true;
    }
}
