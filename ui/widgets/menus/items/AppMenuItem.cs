using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Offers another program of the maker, and leads to its page.</summary>
public sealed class AppMenuItem(AppInfo app, string? templateName) : MenuItem(templateName ?? "ListItemApp")
{
    public override string Name => app.Title ?? app.Name;

    /// <summary>What is offered at a place of the catalogue; nothing when there is no such program, or no page of it.</summary>
    /// <param name="index">From 1.</param>
    internal static AppMenuItem? Make(string? index, string? templateName) =>
        int.TryParse(index, out var number) && number > 0 && OurApps.GetAppInfo(number - 1) is { } app && Market.HasPage(app.Name)
            ? new(app, templateName)
            : null;

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        row.Title = Localize(app.Title);
        var description = "APP_DESCRIPTION_" + app.Identifier;
        if (Localization.Localize(description) is var text && text != description)
            row.Comment = text;
        if (builder.Create<Control>("Menu/Icons/Icon", row.CellContainer, true) is { } home)
        {
            row.Left = home;
            new SceneObject("picture", home.SceneObject).Add<AppPicture>(it => (it.Anchor, it.DesignSize) = ([CENTER, CENTER], home.DesignSize)).Show(app);
        }
        BindPress(row, controller, builder, null, "OpenMarket", app.Name);
    }
}
