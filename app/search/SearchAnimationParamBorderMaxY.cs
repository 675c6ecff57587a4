using static Ostrel.NoctovaPro.SearchTabControlState;

namespace Ostrel.NoctovaPro;

/// <summary>The distance from the top. Of what stands below the words it depends on their rows.</summary>
/// <param name="control">What moves.</param>
/// <param name="above">The title, the field and the words, or nothing.</param>
public sealed class SearchAnimationParamBorderMaxY(Control control, (Control Title, Control Bar, Control Tags)? above = null) : SearchAnimationParam
{
    private float _room;

    protected override float Value { get => control.BorderMax.Y; set => control.BorderMax = control.BorderMax with { Y = value }; }

    public override void UpdateParam()
    {
        if (above is not var (title, bar, tags))
            return;
        _room = tags.DesignSize.Y;
        var (all, withoutTitle) = (title.DesignSize.Y + bar.DesignSize.Y + _room, bar.DesignSize.Y + _room);
        foreach (var portrait in (ReadOnlySpan<bool>)[true, false])
        {
            SetStateValue(NoFocusNoText, all, portrait);
            SetStateValue(FocusNoText, portrait ? withoutTitle : all, portrait);
        }
    }

    public override bool HasRoomChanged() => above is var (_, _, tags) && tags.DesignSize.Y != _room;
}
