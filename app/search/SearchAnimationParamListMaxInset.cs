using static Ostrel.NoctovaPro.SearchTabControlState;

namespace Ostrel.NoctovaPro;

/// <summary>The room below the last row: with the focus in the empty field so much that the recent things can stand on top.</summary>
public sealed class SearchAnimationParamListMaxInset(NxProSearchList list) : SearchAnimationParam
{
    protected override float Value
    {
        get => list.MaxInset;
        set => list.MaxInset = value;
    }

    public override void UpdateParam()
    {
        var usual = GetStateValue(NoFocusNoText);
        var isReady = list is { IsInSearch: false, Tab.NumSections: > 1 } && list.ItemCount(1) > 0;
        var room = isReady ? Math.Max(usual, (list.PixelSize.Y / list.PixelScale) - list.GetSectionSpace(1)) : usual;
        SetStateValue(FocusNoText, room, true);
        SetStateValue(FocusNoText, room, false);
    }

    protected override float GetOffset(SearchTabControlState nextState)
    {
        UpdateParam();
        return base.GetOffset(nextState);
    }
}
