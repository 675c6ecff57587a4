namespace Ostrel.Service.Core;

/// <summary>The request context of this installation.</summary>
public class BaseServiceStates : IBaseServiceStates
{
    public virtual string Language => Localization.FormatLanguage(Localization.ActiveLanguage);

    public virtual string ServerUrl(RequestType type) => Edition.Address(type switch
    {
        RequestType.Ads => "adsEndpoint",
        RequestType.Weather => "weatherEndpoint",
        RequestType.Notification => "notificationEndpoint",
        _ => "mainEndpoint",
    });

    public virtual string ViewerId => ViewerState.Id;
    public virtual string ChannelId => AppIdentifier.ApplicationIdentifier;
    public virtual Version AppVersion => Versions.Version;
}
