global using Harbinet.Foundation;
global using Harbinet.Zivazo.Core;
global using Harbinet.Zivazo.Core.DataModel;
global using Harbinet.Zivazo.Core.Rules;
