namespace Ostrel.NoctovaPro;

/// <summary>The new side slides in from the right over the old one, which stays where it is. Both move as they are, without pictures.</summary>
public sealed class FromStaticToTopScenario : AnimationScenario
{
    private Control? _from, _to;

    /// <param name="time">Seconds.</param>
    public FromStaticToTopScenario(float time) => Time = time;

    public override void UpdateZOrders(Control? from, Control? to)
    {
        (_from, _to) = (from, to);
        SetDepth(from, -1);
        SetDepth(to, -2);
    }

    public override void Update(float progress)
    {
        // The player has hidden it, since other transitions show its picture.
        _from?.SetActive(progress < 1);
        if (_to is not { } to)
            return;
        var left = (1 - progress) * ParentSize(to).X;
        (to.BorderMin, to.BorderMax) = (new(left, 0), new(-left, 0));
    }

    public override void UpdateRightAfterAnimation(Control? from, Control? to, bool recalcFinishUpdate) => Update(1);
}
