/*
 * Keeps a row of tabs in the middle of its room: Push adds one at the end, Pop takes away the one
 * with a key and all after it. Both first stop the running transition, which runs its OnFinish,
 * then set _iAnimatedFrom and start a new one, from 0 to 1 for Push and from 1 to 0 for Pop.
 * OnUpdate and OnLayout pass the progress to Arrange, which places the tabs and shifts Content.
 */
using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <inheritdoc/>
/// <remarks>Tabs slide in from the right, one after another. What is due when the next change comes ends at once.</remarks>
public sealed class NavigationView : Control, INavigationView
{
    // At most this many at each end take part when many leave; those between them vanish.
    private const int MovingAtEachEnd = 2;

    private readonly List<NavigationItem> _items = [];
    private readonly AnimatedFloat _transition = new();
    /// <summary>
    /// Tabs from this index to the end of the list move; Arrange leaves the Arrival of those before
    /// it alone.
    /// </summary>
    private int _iAnimatedFrom;
    private Vector2 _prevSize;

    public event PushEndedEventHandler? PushEnded;
    public event PopEndedEventHandler? PopEnded;
    public event ElementClickedEventHandler? ElementClicked;

    /// <summary>Seconds.</summary>
    public float AnimationTime { get; set; } = 0.4f;
    public Template ItemTemplate { get; set; } = null!;

    /// <summary>Holds the tabs; it is moved so that they stand in the middle.</summary>
    public Control Content { get; set; } = null!;

    public Control RootControl => this;
    public IReadOnlyList<NavigationItem> Items => _items;

    public void Push(int key, IPanelState state, AnimationCompletionHandler? completion, bool animated = true)
    {
        // Has to come before the count is read: a Pop under way removes its tabs in OnFinish, and
        // the new index would count them.
        _transition.StopAnimation();
        var item = ItemTemplate.Create(Content.SceneObject).Get<NavigationItem>()!;
        _iAnimatedFrom = _items.Count;
        item.Init(key, _items.Count, state);
        item.OnButtonClick = _ =>
        {
            ServiceInitializer.Instance<IAudio>()?.PlayClick();
            ElementClicked?.Invoke(item.Key, item.PanelState);
        };
        _items.Add(item);
        UIUtils.ChangeStyleRecursively(item.SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        _transition.OnFinish = () =>
        {
            Arrange(1);
            completion?.Invoke();
            PushEnded?.Invoke(key, state);
        };
        _transition.StartAnimation(1, 0, Curve.Linear, animated ? AnimationTime : 0);
    }

    public void Pop(int key, AnimationCompletionHandler? completion, bool animated = true)
    {
        _transition.StopAnimation();
        var index = _items.FindLastIndex(item => item.Key == key);
        if (index < 0)
            return;
        _iAnimatedFrom = index;
        // With 8 tabs and index 3 this gives 3 to 5: those vanish at once, and the old 6 and 7
        // slide out. With 5 tabs it gives 3 to 2, so nothing vanishes early.
        var (first, last) = (Math.Max(index, MovingAtEachEnd), _items.Count - MovingAtEachEnd - 1);
        if (first <= last)
        {
            Remove(first, last - first + 1);
            if (index >= first)
                _iAnimatedFrom = _items.Count - MovingAtEachEnd;
            for (var i = 0; i < _items.Count; i++)
                _items[i].Site = i;
            Arrange(1);
        }

        _transition.OnFinish = () =>
        {
            Arrange(0);
            Remove(_iAnimatedFrom, _items.Count - _iAnimatedFrom);
            completion?.Invoke();
            PopEnded?.Invoke(key);
        };
        _transition.StartAnimation(0, 1, Curve.Linear, animated ? AnimationTime : 0);
    }

    public void Reset()
    {
        _transition.StopAnimation();
        Remove(0, _items.Count);
    }

    public override void OnLayout()
    {
        if ((PixelSize - _prevSize).LengthSquared() < 1e-10f)
            return;
        _prevSize = PixelSize;
        Arrange(_transition.Processing ? _transition.Current : 1);
    }

    protected override void OnUpdate()
    {
        if (!_transition.Processing)
            return;
        var progress = _transition.Update(Clock.Delta);
        // The update that ends the transition runs OnFinish, which has already set the last
        // places.
        if (_transition.Processing)
            Arrange(progress);
    }

    private void Remove(int index, int count)
    {
        for (var i = index; i < index + count; i++)
            _items[i].SceneObject.Destroy();
        _items.RemoveRange(index, count);
    }

    /// <summary>Those that move arrive from left to right and leave from right to left.</summary>
    private void Arrange(float progress)
    {
        var (moving, room) = (_items.Count - _iAnimatedFrom, Size(inPoints: true).X);
        // Tabs that don't fit overlap: with five, the step shrinks to a quarter of the room left
        // beside one tab.
        var step = Math.Min(NavigationItem.FullWidth + NavigationItem.Gap, (room - NavigationItem.FullWidth) / Math.Max(1, _items.Count - 1));
        var arrived = 0f;
        for (var i = 0; i < _items.Count; i++)
        {
            // Each moving tab has an equal share of the progress. With two of them, 0.75 gives
            // 1.5, so the first has arrived and the second is halfway.
            if (i >= _iAnimatedFrom)
                _items[i].Arrival = Math.Clamp((progress * moving) - (i - _iAnimatedFrom), 0, 1);
            _items[i].Place(step, room, isLast: i == _items.Count - 1);
            arrived += _items[i].Arrival;
        }

        var width = arrived <= 1 ? arrived * NavigationItem.FullWidth : ((arrived - 1) * step) + NavigationItem.FullWidth;
        Content.BorderMin = Content.BorderMin with { X = WholePixel((room - width + Inset()) / 2) };
    }

    /// <summary>A notch at one side moves the middle.</summary>
    private float Inset()
    {
        var insets = SafeZones.GetInterfaceSafeZoneInsets();
        // Only the notch on the side of the controls counts. Arrange halves the sum, so the row
        // moves by half the notch, away from it.
        return Device.IsPortrait ? 0 : (AnimationScenarioHelper.IsInterfaceLeft ? insets.Left : -insets.Right) / PixelScale;
    }
}
