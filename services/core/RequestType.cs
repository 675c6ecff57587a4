namespace Ostrel.Service.Core;

/// <summary>Which server a request goes to.</summary>
public enum RequestType { Main, Ads, Weather, Notification }
