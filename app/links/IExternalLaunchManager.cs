using Ostrel.Service.Core;
using Ostrel.Service.Notification;

namespace Ostrel.NoctovaPro;

/// <summary>Carries out what comes from outside: links, and messages of a server.</summary>
public interface IExternalLaunchManager
{
    /// <summary>A link asks for the sky over the camera's picture.</summary>
    event RealityOpenedEventHandler? RealityOpened;

    /// <summary>A link leads to another tab of the open calendar.</summary>
    event CalendarChangeTabEventHandler? CalendarTabChanged;

    /// <summary>From asking for a screen until it stands.</summary>
    bool IsOpeningPanel { get; }

    /// <param name="states">With these the newsletter's form asks its server.</param>
    void Init(IServiceStates? states);

    /// <summary>In each frame, once the first one of the interface has passed: what has to wait is carried out as soon as it can be.</summary>
    void Update();

    /// <summary>False when nothing in the link is known, or when it has to wait for the end of the first start's questions.</summary>
    bool OpenedByURL(string url);

    void RemotePushAccepted(object? sender, NotificationEventArgs args);
}
