/*
 * Brings no topics along, so listeners must ask for them again.
 */
namespace Ostrel.Service.NewsFeed;

public delegate void NewsFeedTopicsUpdatedHandler();
