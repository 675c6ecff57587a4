namespace Ostrel.Service.NewsFeed;

/// <summary>Chooses the buttons of an article. This program shows all that the article brings; its siblings lead on to others of the family.</summary>
/// <param name="selfFamily">Of the program that runs.</param>
/// <param name="appById">The family of a program, and whether it's installed; null for an unknown one.</param>
/// <param name="isSelf">Whether an address opens in the program that runs.</param>
/// <param name="isInstalled">Whether any program is that opens addresses with such a beginning.</param>
internal sealed class NewsFeedActions(AppInfo.AppFamily selfFamily, Func<string, (AppInfo.AppFamily Family, bool IsInstalled)?> appById,
    Func<string, bool> isSelf, Func<string, bool> isInstalled)
{
    private const int MaxCompanionAppActions = 2;
    private const string PromoAppActionIdPrefix = "promo-app-action";

    // No store has an icon on a desktop.
    private const string PlatformIconName = "";

    public static NewsFeedActions OfThisProgram => new(AppIds.Instance.SelfApp?.Family ?? AppInfo.AppFamily.None,
        static id => AppIds.Instance.AppById(id) is { } app ? (app.Family, app.IsInstalled) : null,
        AppIds.Instance.IsSelfScheme, static scheme => AppIds.Instance.AppsByURLBaseScheme(scheme).Any(static app => app.IsInstalled));

    public List<NewsFeedAction>? Of(NewsFeedItem article) => selfFamily switch
    {
        AppInfo.AppFamily.None or AppInfo.AppFamily.NoctovaPro => [.. article.Buttons.Select(Copy)],
        AppInfo.AppFamily.Kelvane2 or AppInfo.AppFamily.Noctova2 => GetCompanionAppActions(article),
        _ => null,
    };

    private static NewsFeedAction Copy(NewsFeedButton button) => new(button.Id, button.Title, button.IconName, button.Url);
    private static NewsFeedAction Install(string id, string url) => new(id, Localization.Localize("COMMON_INSTALL", "common"), PlatformIconName, url);

    private List<NewsFeedAction> GetCompanionAppActions(NewsFeedItem article)
    {
        var install = PromoApp(article) is { } app ? Install(PromoAppActionIdPrefix + article.ID, app.MarketUrl) : null;
        var free = MaxCompanionAppActions - (install == null ? 0 : 1);
        List<NewsFeedAction> actions = [.. article.Buttons.Take(free).Select(Copy)];
        foreach (var button in article.ButtonsNx)
        {
            if (actions.Count >= free)
                break;
            switch (CreateCompanionAppAction(button))
            {
                case (var action, false):
                    actions.Add(action);
                    break;
                case (var action, true) when install == null:
                    install = action;
                    free--;
                    break;
            }
        }
        if (install != null)
            actions.Insert(0, install);
        return actions;
    }

    private NewsFeedPromoApp? PromoApp(NewsFeedItem article)
    {
        foreach (var promoted in article.PromoApps)
        {
            if (appById(promoted.Id) is not { } app)
                Log.Info($"NewsProvider: there is no appInfo for application id {promoted.Id}");
            else if (!app.IsInstalled && app.Family != selfFamily)
                return promoted;
        }
        return null;
    }

    private (NewsFeedAction Action, bool IsInstall)? CreateCompanionAppAction(NewsFeedButton button)
    {
        if (isSelf(button.Url))
            return (Copy(button), false);
        if (AppIds.Instance.SchemeByURL(button.Url) is not { Length: > 0 } scheme)
        {
            Log.Info($"NewsProvider: there is no base scheme for {button.Url}");
            return null;
        }
        return isInstalled(scheme) ? (Copy(button), false) : (Install(button.Id, button.MarketUrl), true);
    }
}
