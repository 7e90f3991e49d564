import sys,os,random; sys.path.insert(0,os.path.dirname(os.path.abspath(__file__))); from iso import *; from buildings import bush,millhouse,sails
R=random.Random
# ---- what makes the farm a place to live in; all of one cell unless noted
def fence(arms):
    """a post in the middle of the cell, and rails to its edges: c and C to lower and higher columns, r and R to rows"""
    ends=dict(c=(-1,0),C=(1,0),r=(0,-1),R=(0,1))
    for a in arms:
        dx,dy=ends[a]
        for z in (.17,.33):
            x0,x1=sorted((.5,.5+dx*.505)); y0,y1=sorted((.5,.5+dy*.505)); t=.025
            box(x0-(t if dy else 0),y0-(t if dx else 0),z,max(x1-x0,2*t),max(y1-y0,2*t),.075,'white',.012)
    box(.44,.44,0,.12,.12,.46,'white',.03); ball(.5,.5,.47,.065,'white',(1,1,.8))
def hedge(c='green',dots=None,seed=1,s=1):
    r=R(seed)
    for x,y,z,q in ((.5,.5,.24,.34),(.26,.36,.17,.23),(.74,.42,.19,.25),(.45,.24,.15,.2)): ball(.5+(x-.5)*s,.5+(y-.5)*s,z*s,q*s,c if q>.3 else 'leaf',lump=.05)
    if dots:
        for i in range(16):
            a=r.uniform(-2.6,.9); h=r.uniform(.1,.46)*s; q=.36*s*(1-.5*h)
            ball(.5+q*math.cos(a),.46+q*math.sin(a),h,.042,dots)
def roundtree(c1,c2,h=1,blossom=None,seed=2):
    r=R(seed); cyl(.5,.5,0,.1,.65*h,'darkwood',r2=.065)
    for x,y,z,q,c in ((.5,.5,1.15,.46,c1),(.24,.36,.92,.27,c2),(.78,.4,.95,.28,c1),(.5,.3,.86,.26,c2),(.42,.4,1.48,.28,c1)): ball(x,y,z*h,q,c,lump=.06)
    if blossom:
        for i in range(26):
            a=r.uniform(-2.4,.8); b=r.uniform(-.3,1.1); q=.47
            ball(.5+q*math.cos(a)*math.cos(b),.46+q*math.sin(a)*math.cos(b),(1.15+q*math.sin(b)*1.15)*h,.05,blossom)
def spruce(n=4,c1='2F8552',c2='3E9B63',w=.42):
    cyl(.5,.5,0,.08,.3,'darkwood')
    for i in range(n): cyl(.5,.5,.2+i*.36,w*(1-.17*i),.56,c1 if i%2 else c2,r2=.03,seg=24,bevel=.04)
def stones(moss=True,seed=7,big=.36):
    r=R(seed)
    for x,y,s in((.46,.56,big),(.75,.34,.2),(.3,.27,.15)):
        bpy.ops.mesh.primitive_ico_sphere_add(subdivisions=2,radius=s,location=(x,y,s*.45)); o=bpy.context.object; o.scale=(1,1.05,.95)
        for v in o.data.vertices: v.co*=r.uniform(.86,1.1)
        fin(o,'stone' if s!=.2 else 'A7A3B8',bevel=.03,smooth=False)
    if moss: ball(.44,.5,big*1.18,.16,'6FBF52',(1.2,1.1,.4),lump=.03); ball(.2,.42,.05,.09,'green'); ball(.62,.2,.04,.07,'leaf')
def reeds():
    r=R(6)
    for i in range(13):
        x,y=r.uniform(.25,.75),r.uniform(.25,.75); h=r.uniform(.45,.8); o=cyl(0,0,0,.02,h,'leaf' if i%3 else '6FBF52',r2=.006,seg=8,bevel=0); o.location=(x,y,h/2-.03); o.rotation_euler=(r.uniform(-.2,.2),r.uniform(-.2,.2),0)
        if i%3==0: cyl(x,y,h*.72,.035,.17,'7B4B32',seg=14)
def lilies():
    for x,y,s in((.32,.55,.17),(.66,.7,.13),(.62,.3,.19)): cyl(x,y,0,s,.025,'4FAE62',bevel=.01)
    for k in range(6): ball(.62+.07*math.cos(k*1.05),.3+.07*math.sin(k*1.05),.07,.05,'pink',(1,1,1.2))
    ball(.62,.3,.09,.035,'yellow')
def duck():
    ball(.5,.5,.12,.19,'white',(1.35,.9,.8)); ball(.73,.5,.2,.07,'white',(1.2,.8,.9)); ball(.3,.48,.36,.125,'white'); cyl(.33,.49,.14,.07,.2,'white')
    ball(.17,.44,.34,.05,'orange',(1.5,1,.5)); ball(.23,.365,.4,.02,'black'); ball(.55,.36,.15,.1,'F2EEE6',(1.4,.5,.8))
def hay():
    o=cyl(0,0,0,.3,.62,'straw',rot=(90,0,0)); o.location=(.5,.5,.3)
    for y in (.3,.7): o=cyl(0,0,0,.307,.05,'D9A441',rot=(90,0,0)); o.location=(.5,y,.3)
    for q in (.21,.12): o=cyl(0,0,0,q,.85-q,'E3B04C' if q>.2 else 'straw',rot=(90,0,0)); o.location=(.5,.49,.3)
def beehive():
    for x in(.28,.62): box(x,.32,0,.08,.36,.16,'darkwood',.01)
    box(.24,.28,.14,.52,.44,.3,'yellow',.03); box(.24,.28,.45,.52,.44,.2,'FFE08A',.03); gable(.24,.28,.66,.52,.44,.2,'brick',over=.06,strips=2,wall='FFE08A'); box(.4,.265,.19,.2,.03,.05,'black',.01)
    for x,y,z in((.2,.1,.6),(.55,.05,.75),(.9,.2,.55)): ball(x,y,z,.03,'yellow',(1.4,1,1)); ball(x+.02,y,z+.03,.022,'white')
def sleepingbag():
    box(.12,.25,0,.8,.45,.1,'purple',.05); box(.14,.27,.09,.5,.41,.05,'A98ADB',.03); ball(.8,.47,.13,.16,'white',(.7,1.1,.5))
def landsign():
    box(.45,.47,0,.1,.08,.7,'darkwood',.02); box(.12,.42,.42,.76,.07,.4,'wood',.03); box(.17,.395,.47,.66,.04,.3,'sand',.02)
    box(.47,.37,.53,.06,.03,.18,'leaf',.01); box(.41,.37,.59,.18,.03,.06,'leaf',.01); ball(.3,.3,.05,.08,'green')
def stall():
    """2 by 2: a booth for offers"""
    box(.35,.7,0,1.3,.55,.5,'wood',.03); box(.3,.62,.5,1.4,.68,.07,'sand',.02)
    for x in(.33,1.59): box(x,.66,.5,.07,.07,.85,'white',.015); box(x,1.2,.0,.07,.07,1.5,'white',.015)
    awning(.2,1.28,1.55,1.6,.85,.25,'purple','white',7)
    for x,c in((.55,'red'),(.8,'orange'),(1.05,'lime'),(1.3,'yellow')): box(x-.1,.75,.56,.2,.3,.08,'darkwood',.01); [ball(x-.04+.08*(i%2),.82+.09*(i//2),.67,.05,c) for i in range(6)]
    box(1.62,.3,0,.3,.3,.26,'wood',.02); ball(1.77,.45,.3,.11,'leaf')
def wildflowers(seed=1,colors=('white','yellow')):
    r=R(seed)
    for i in range(7):
        x,y=r.uniform(.15,.85),r.uniform(.15,.85); c=colors[i%len(colors)]; cyl(x,y,0,.012,.13,'green',bevel=0)
        for k in range(5): ball(x+.035*math.cos(k*1.257),y+.035*math.sin(k*1.257),.14,.027,c,(1,1,.6))
        ball(x,y,.155,.02,'orange')
    tuft(r.uniform(.3,.7),r.uniform(.3,.7))
def tuft(x,y,s=1):
    for k in(-2,-1,0,1,2): o=cyl(0,0,0,.02*s,.16*s-.02*abs(k),'6DB348' if k%2 else '5DA83F',r2=.003,seg=6,bevel=0); o.location=(x+k*.026*s,y+k*.026*s,.06*s); o.rotation_euler=(k*-.12,k*.2,0)
def tufts(): tuft(.5,.5,1.1); tuft(.68,.38,.7)
def mushrooms():
    for x,y,s in((.45,.5,1),(.66,.4,.7),(.55,.28,.55)): cyl(x,y,0,.04*s,.15*s,'cream'); ball(x,y,.17*s,.11*s,'red',(1,1,.7)); [ball(x+a*s,y-.07*s,z*s,.02*s,'white') for a,z in((-.05,.2),(.04,.22),(.0,.17))]
def rail(x):
    for i in range(4): box(x,.06+i*.93,.05,.08,.08,.5,'darkwood',.02)
    for z in (.3,.47): box(x+.01,.06,z,.06,2.87,.06,'wood',.02)
def bridge():
    """2 columns by 3 rows: planks over a brook that runs along a column, and the rail behind; rail(1.82) is the one in front"""
    for i in range(15): box(.06,.02+i*.198,.05+.05*math.sin(math.pi*(i+.5)/15),1.88,.18,.06,'wood' if i%2 else 'C98A55',.012)
    rail(.1)
def bed(plant,seed=1,n=3):
    """a cell of a field: ridges of soil along the columns, and plants on them"""
    box(-.01,-.01,-.05,1.02,1.02,.07,'8A5A3C',0); r=R(seed)
    for i in range(n):
        y=(i+.5)/n; o=cyl(0,0,0,.36/n,1.0,'9C6846',rot=(0,90,0),bevel=0); o.location=(.5,y,.0); o.scale=(.75,1,1)
        for k in range(n): plant((k+.5)/n+r.uniform(-.02,.02),y+r.uniform(-.02,.02),.07,r)
def cabbage(x,y,z,r):
    ball(x,y,z+.06,.085,'A4D65E',(1,1,.85))
    for k in range(5): a=k*1.257+r.uniform(0,1); o=ball(x+.085*math.cos(a),y+.085*math.sin(a),z+.03,.07,'5DB84A' if k%2 else '6CC557',(1,1,.45))
def carrot(x,y,z,r):
    ball(x,y,z,.045,'orange')
    for k in range(5): a=k*1.257; o=cyl(0,0,0,.022,.2,'green' if k%2 else 'leaf',r2=.004,seg=8,bevel=0); o.location=(x+.03*math.cos(a),y+.03*math.sin(a),z+.1); o.rotation_euler=(-.35*math.sin(a),.35*math.cos(a),0)
def pumpkin(x,y,z,r):
    for k in range(6): a=k*1.047; ball(x+.05*math.cos(a),y+.05*math.sin(a),z+.08,.085,'orange',(1,1,1.0))
    cyl(x,y,z+.13,.018,.07,'leaf'); ball(x+.15,y-.08,z+.02,.06,'green',(1.2,1,.4))
def corn(x,y,z,r):
    h=r.uniform(.5,.6); cyl(x,y,z,.022,h,'5DB84A',r2=.012,seg=10)
    for k in range(4): a=k*1.57+r.uniform(-.3,.3); o=ball(x+.07*math.cos(a),y+.07*math.sin(a),z+.12+k*.09,.1,'6CC557' if k%2 else 'green',(1,.3,.28)); o.rotation_euler=(0,-.5,a)
    ball(x+.03,y-.04,z+h*.62,.04,'yellow',(1,1,2.1)); ball(x,y,z+h+.02,.03,'E8C766',(1,1,2))
def scarecrow():
    cyl(.5,.5,0,.035,1.0,'wood'); o=cyl(0,0,0,.03,.9,'wood',rot=(0,90,0)); o.location=(.5,.5,.72)
    ball(.5,.5,.6,.17,'blue',(1,.7,1.25)); 
    for s in(-1,1): o=cyl(0,0,0,.07,.3,'blue',rot=(0,90,0)); o.location=(.5+s*.24,.5,.72); ball(.5+s*.43,.5,.72,.05,'straw',(1.4,1,1))
    ball(.5,.48,.98,.15,'F0D9A8'); ball(.45,.35,1.0,.018,'black'); ball(.55,.35,1.0,.018,'black'); ball(.5,.33,.95,.025,'orange',(1,2,1)); cyl(.5,.5,1.06,.25,.03,'straw'); cyl(.5,.5,1.08,.14,.14,'straw',r2=.1); box(.42,.38,.55,.1,.02,.1,'red',.005)
def well():
    cyl(.5,.5,0,.36,.34,'stone',seg=14,bevel=.04); cyl(.5,.5,.335,.27,.02,'slate'); cyl(.5,.5,.35,.24,.012,'blue',rough=.1)
    for x in(.14,.8): box(x,.47,.2,.06,.06,.75,'darkwood',.015)
    o=cyl(0,0,0,.03,.66,'wood',rot=(0,90,0)); o.location=(.5,.5,.78); gable(.08,.2,.92,.84,.6,.28,'red',over=.05,strips=2); cyl(.5,.5,.5,.07,.11,'wood',r2=.085)
def butterfly(c):
    for s in(-1,1): ball(s*.09,0,.14,.1,c,(1,.25,1.1)); ball(s*.07,0,0,.07,c,(1,.25,1)); ball(s*.1,-.03,.14,.04,'white',(1,.3,1))
    ball(0,-.02,.07,.028,'black',(1,1,4))
def plot():
    """3 by 3: here something will be built"""
    box(.15,.15,0,2.7,2.7,.05,'sand',.04); box(.5,.6,.04,2.0,1.9,.03,'D9B57C',.02)
    for x in(.25,2.65):
        for y in(.25,2.65): box(x,y,0,.1,.1,.45,'wood',.02)
    for y in(.28,2.68): box(.3,y,.33,2.4,.03,.03,'white',.01)
    for x in(.28,2.68): box(x,.3,.33,.03,2.4,.03,'white',.01)
    for i in range(4): box(.7+.06*i,1.5,.06+.08*i,1.4,.2,.07,'wood' if i%2 else 'C98A55',.015)
    for i in range(5): box(1.0+.26*(i%3)+.12*(i//3),.8,.06+.13*(i//3),.23,.16,.12,'brick',.015)
def goldengnome():
    from props import gnome
    from scenes import put
    cyl(.5,.5,0,.27,.07,'white'); cyl(.5,.5,.07,.235,.04,'stone')
    put(lambda:gnome('F2A327','yellow','FFF6DC','FFD266','F2A327',rough=.2,metal=1),.5,.5,.11,1.15,middle=(.5,.5))
# ---- gizmos
def brochizmo():
    box(.16,.16,0,.68,.68,.1,'slate'); box(.22,.22,.1,.56,.56,.5,'teal',.08); ball(.5,.5,.6,.22,'sky',rough=.1); cyl(.5,.5,.8,.02,.22,'metal'); ball(.5,.5,1.04,.06,'red')
    for x in(.38,.62): ball(x,.22,.44,.075,'white',(1,.4,1)); ball(x,.19,.44,.035,'black',(1,.4,1))
    box(.36,.2,.22,.28,.04,.06,'black',.01); cyl(.8,.5,.36,.14,.05,'yellow',rot=(0,90,0),seg=8)
    for i in range(3): cyl(.5+.02*(i%2),.08,.045*i,.08,.04,'yellow',rough=.3)
def compost():
    box(.25,.4,0,1.5,1.2,.08,'slate')
    for x in(.42,1.42): box(x,.8,.05,.12,.4,.55,'darkwood')
    cyl(.98,1,.68,.48,.9,'green',rot=(0,90,0),bevel=.08)
    for x in(.66,1.3): cyl(x,1,.68,.495,.07,'yellow',rot=(0,90,0))
    cyl(.98,1,1.1,.1,.3,'metal',r2=.28); ball(.98,1,1.4,.2,'lime',(1,1,.6),lump=.05); cyl(1.6,1,.68,.24,.06,'red',rot=(0,90,0),seg=10); cyl(1.7,.86,.8,.035,.2,'wood',rot=(0,90,0))
    cyl(.98,.36,0,.17,.24,'metal',r2=.21); ball(.98,.36,.25,.16,'soil',(1,1,.7),lump=.04)
def nailprinter():
    box(.3,.55,0,1.4,1.1,.42,'orange',.07); box(.5,.7,.41,1,.8,.04,'black',.01)
    for x in(.36,1.5): box(x,1.02,.4,.14,.16,.85,'navy')
    box(.33,1,1.2,1.34,.2,.15,'navy'); box(.82,.92,1.0,.36,.34,.3,'yellow',.05); cyl(1,1.08,.88,.02,.14,'red',r2=.1); cyl(1,1.08,.45,.09,.04,'metal'); cyl(1,1.08,.47,.04,.34,'metal',r2=.01)
    box(.45,.52,.14,.45,.05,.18,'sky',.015); ball(1.2,.54,.23,.06,'red'); ball(1.42,.54,.23,.06,'green'); box(1.0,.14,0,.6,.3,.12,'wood')
    for i in range(4): cyl(1.1+.13*i,.29,.1,.018,.14+.04*(i%2),'metal'); cyl(1.1+.13*i,.29,.24+.04*(i%2),.045,.025,'metal')
def idealamp():
    cyl(.5,.5,0,.32,.14,'purple',bevel=.04); cyl(.5,.5,.14,.2,.16,'purple',r2=.13); ball(.5,.2,.14,.05,'red')
    for i in range(3): cyl(.5,.5,.3+.07*i,.14,.06,'metal')
    cyl(.5,.5,.51,.13,.2,'FFE08A',r2=.23,emit=.35); ball(.5,.5,.86,.29,'FFE08A',emit=.35,rough=.15)
def unicornmower():
    box(.35,.55,.16,1.3,.9,.26,'pink',.1); box(1.15,.75,.4,.4,.5,.14,'purple',.06); box(1.48,.75,.45,.12,.5,.36,'purple',.05)
    for x in(.6,1.4):
        for y in(.52,1.48): cyl(x,y,.22,.22,.14,'black',rot=(90,0,0),bevel=.04); cyl(x,y,.22,.11,.16,'yellow',rot=(90,0,0))
    cyl(.66,1,.4,.24,.45,'white',r2=.17); ball(.62,.96,.98,.26,'white'); ball(.58,.72,.9,.17,'FBD9E5',(1,1.2,.9)); cyl(.62,.9,1.18,.07,.42,'yellow',r2=.005)
    for s in(-1,1): ball(.62+s*.17,.78,1.06,.04,'black'); cyl(.62+s*.17,1.04,1.14,.06,.18,'white',r2=.01)
    for i,c in enumerate(('red','orange','yellow','green','blue')): ball(.72+.05*i,1.14,1.14-.15*i,.12,c)
def walker(frame,quarters,shirt,hat,skin,pants,hair):
    """someone in the middle of a step, down to the left or some quarter turns from that; twelve frames make two steps"""
    a=frame/12*math.tau; bob=.035*abs(math.cos(a))
    for s in(-1,1):
        y=-.15*math.sin(a)*s; up=max(0,math.cos(a)*s)*.09
        o=cyl(0,0,0,.085,.32,pants); o.location=(s*.12,y*.5,.22+up*.6+bob); o.rotation_euler=(y*1.6,0,0); ball(s*.12,y-.05,.07+up,.11,'darkwood',(.95,1.35,.7))
        o=cyl(0,0,0,.07,.34,shirt); o.location=(s*.27,-y*.5,.53+bob); o.rotation_euler=(-y*2.2,math.radians(-s*18),0); ball(s*.33,-y*1.35-.02,.37+bob+abs(y)*.15,.08,skin)
    z=bob; ball(0,0,.5+z,.22,shirt,(1,.8,1.15)); box(-.12,-.2,.36+z,.24,.06,.24,pants,.03); ball(0,0,.98+z,.3,skin,(1,.92,.95))
    for s in(-1,1): ball(s*.11,-.272,1.0+z,.05,'black',(1,.5,1.2)); ball(s*.1,-.30,1.02+z,.015,'white'); ball(s*.29,0,.97+z,.06,skin); ball(s*.17,-.225,.9+z,.045,'F2907A',(1,.4,.7))
    ball(0,-.285,.94+z,.04,'E89F73'); ball(0,.05,1.02+z,.31,hair,(1,.95,.95))
    for i in range(9): t=(i/8-.5)*1.7; ball(.1*math.sin(t),-.262+.02*abs(t),.90-.075*math.cos(t)+z,.013,'maroon')
    cyl(0,0,1.13+z,.46,.05,hat); cyl(0,0,1.15+z,.27,.2,hat,r2=.22); cyl(0,0,1.17+z,.275,.06,'red' if hat!='red' else 'white',r2=.262)
    e=bpy.data.objects.new('e',None); bpy.context.collection.objects.link(e); e.location=(.5,.5,0); e.scale=(1.12,)*3; e.rotation_euler=(0,0,quarters*math.pi/2)
    for o in bpy.context.scene.objects:
        if o.type=='MESH': o.parent=e
PEOPLE=dict(walker=('teal','straw','F2B98A','navy','darkwood'),gardener=('pink','red','8A5A3C','purple','black'),baker=('orange','white','F7C9A0','slate','wood'))
T=dict(fenceColumn=(lambda:fence('cC'),1,1,.5),fenceRow=(lambda:fence('rR'),1,1,.5),fenceLeft=(lambda:fence('CR'),1,1,.5),fenceBottom=(lambda:fence('cR'),1,1,.5),fenceTop=(lambda:fence('Cr'),1,1,.5),fenceRight=(lambda:fence('cr'),1,1,.5),
 bush1=(lambda:hedge(),1,1,.7),bush2=(lambda:hedge('6CC557','red',3),1,1,.7),bush3=(lambda:hedge('leaf','pink',5,1.1),1,1,.75),
 oak2=(lambda:roundtree('6CC557','green'),1,1,1.8),oak3=(lambda:roundtree('leaf','2F8552',1.1),1,1,2.0),blossom=(lambda:roundtree('F7B7CF','F48FB1',.95,'white'),1,1,1.8),
 pine2=(lambda:spruce(),1,1,1.85),pine3=(lambda:spruce(5,'2A7A5A','36916B',.46),1,1,2.2),rock2=(lambda:stones(),1,1,.65),rock3=(lambda:stones(True,11,.42),1,1,.75),
 reeds=(reeds,1,1,.9),lilies=(lilies,1,1,.2),duck=(duck,1,1,.55),hay=(hay,1,1,.65),beehive=(beehive,1,1,.95),sleepingbag=(sleepingbag,1,1,.3),landsign=(landsign,1,1,.9),stall=(stall,2,2,1.7),
 daisies=(lambda:wildflowers(1),1,1,.25),poppies=(lambda:wildflowers(4,('red','F48FB1')),1,1,.25),bluebells=(lambda:wildflowers(9,('8FB4FF','C9B4F5')),1,1,.25),tufts=(tufts,1,1,.25),mushrooms=(mushrooms,1,1,.3),bridge=(bridge,2,3,.8),bridgeRail=(lambda:rail(1.82),2,3,.8),plot=(plot,3,3,.6),millhouse=(millhouse,3,3,3.0),
 cabbages=(lambda:bed(cabbage),1,1,.4),carrots=(lambda:bed(carrot,2),1,1,.4),pumpkins=(lambda:bed(pumpkin,3,2),1,1,.4),corn=(lambda:bed(corn,4),1,1,.9),scarecrow=(scarecrow,1,1,1.3),well=(well,1,1,1.35),
 goldengnome=(goldengnome,1,1,1.25),brochizmo=(brochizmo,1,1,1.15),compost=(compost,2,2,1.5),nailprinter=(nailprinter,2,2,1.4),idealamp=(idealamp,1,1,1.2),unicornmower=(unicornmower,2,2,1.6))
for who,look in PEOPLE.items():
    for i in range(12):
        for quarters,way in enumerate(('SW','SE','NE','NW')): T[f'{who}{way}{i}']=((lambda i=i,q=quarters,look=look:walker(i,q,*look)),1,1,2.0)
# seen from the front
F=dict(sails=(lambda:sails((0,0,1.18)),2.6,2.6),butterfly1=(lambda:butterfly('orange'),.6,.6),butterfly2=(lambda:butterfly('blue'),.6,.6))
if __name__ == '__main__':
    for name, entry in T.items(): map_sprite('scenery', name, *entry)
    for name, entry in F.items(): upright_sprite('scenery', name, *entry, elev=0, shadow=False)
