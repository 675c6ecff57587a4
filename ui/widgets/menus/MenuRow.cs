namespace Ostrel;

/// <summary>A row whose lines and description begin where its title does. At the ends of a block and beside gaps it has none.</summary>
public class MenuRow : ListItem
{
    public override void UpdateTopSeparator(SeparatorState state) => ShowLine(SeparatorTop, state);
    public override void UpdateBottomSeparator(SeparatorState state) => ShowLine(SeparatorBottom, state);

    protected override void UpdateBordersX()
    {
        base.UpdateBordersX();
        foreach (var part in (ReadOnlySpan<Control?>)[SeparatorTop, SeparatorBottom, DescriptionText])
            if (part != null && TitleText != null)
                part.BorderMin = part.BorderMin with { X = TitleText.BorderMin.X };
    }

    private static void ShowLine(Control? line, SeparatorState state) => line?.SceneObject.Active = state is not (SeparatorState.None or SeparatorState.Full);
}
