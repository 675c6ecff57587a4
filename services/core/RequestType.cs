namespace Ostrel.Service.Core;

/// <summary>Which server a request goes to.</summary>
public enum RequestType { Main = 0, Ads = 1, Weather = 2, Notification = 3 }
