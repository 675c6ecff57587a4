using Ostrel;

Engine.Run(new EngineOptions());
return 0;
