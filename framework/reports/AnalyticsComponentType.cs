namespace Ostrel;

public enum AnalyticsComponentType { Sdk, Debug }
