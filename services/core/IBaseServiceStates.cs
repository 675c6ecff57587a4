namespace Ostrel.Service.Core;

/// <summary>What every request to the servers says about who asks.</summary>
public interface IBaseServiceStates
{
    /// <summary>The address without a path; empty where a deployment has no such server.</summary>
    string ServerUrl(RequestType type);

    string ViewerId { get; }

    /// <summary>The build that asks.</summary>
    string ChannelId { get; }
    Version AppVersion { get; }

    /// <summary>"en", "zh-TW".</summary>
    string Language { get; }
}
